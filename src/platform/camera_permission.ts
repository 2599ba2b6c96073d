import { requestCameraPermissionsAsync } from 'expo-image-picker'

export const requestCameraAccess = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted
