import { useCameraPermissions } from 'expo-camera'
import { useEffect } from 'react'
import { onAppResumed } from './app_lifecycle'
import { otherApps } from './other_apps'

interface CameraAccess {
  readonly isGranted: boolean
  readonly allow: () => void
}

/** Asks for the camera; null until the answer is known. */
export function useCameraAccess(): CameraAccess | null {
  const [permission, ask, lookAgain] = useCameraPermissions({ request: true })
  useEffect(() => onAppResumed(() => void lookAgain()), [lookAgain])
  if (!permission) return null
  // Who has refused twice can change that in the settings alone.
  const allow = () => void (permission.canAskAgain ? ask() : otherApps.openSettings())
  return { isGranted: permission.granted, allow }
}
