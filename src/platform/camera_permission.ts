import { requestCameraPermissionsAsync } from 'expo-image-picker'

/** Asks, unless that is settled already. */
export const mayUseCamera = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted
