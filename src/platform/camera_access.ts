import { useCameraPermissions } from 'expo-camera'
import { useEffect } from 'react'
import { onAppResumed } from './app_lifecycle'
import { otherApps } from './other_apps'

interface CameraAccess {
  readonly isGranted: boolean
  readonly allow: () => void
}

/** Asks the user for access to the camera. Returns null until the result is known. */
export function useCameraAccess(): CameraAccess | null {
  const [permission, request, refresh] = useCameraPermissions({ request: true })
  useEffect(() => onAppResumed(() => void refresh()), [refresh])
  if (!permission) return null
  // After repeated refusals, the system no longer asks. The user can then only allow access in the settings.
  const allow = () => void (permission.canAskAgain ? request() : otherApps.openSettings())
  return { isGranted: permission.granted, allow }
}
