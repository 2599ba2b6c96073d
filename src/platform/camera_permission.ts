import { requestCameraPermissionsAsync } from 'expo-image-picker'

/** Asks the user for access to the camera, unless the user has already decided. */
export const mayUseCamera = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted
