import { requestCameraPermissionsAsync } from 'expo-image-picker'

/** Asks the user for access to the camera. If the user has already decided, returns this decision. */
export const requestCameraAccess = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted
