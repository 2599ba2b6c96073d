import { requestCameraPermissionsAsync } from 'expo-image-picker'

/** Asks the user for access to the camera, unless the user has already decided. */
export const requestCameraAccess = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted
