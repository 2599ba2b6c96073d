import { useCameraPermissions } from 'expo-camera'
import { useEffect } from 'react'
import { onAppResumed } from './app_lifecycle'
import { otherApps } from './other_apps'

interface CameraAccess {
  readonly isGranted: boolean
  /** Asks the user again, or opens the system settings. */
  readonly request: () => void
}

/** Asks the user for access to the camera. Returns null until the user has answered. */
export function useCameraAccess(): CameraAccess | null {
  const [permission, askUser, refresh] = useCameraPermissions({ request: true })
  useEffect(() => onAppResumed(() => void refresh()), [refresh])
  if (!permission) return null
  const request = () => void (permission.canAskAgain ? askUser() : otherApps.openSettings())
  return { isGranted: permission.granted, request }
}
