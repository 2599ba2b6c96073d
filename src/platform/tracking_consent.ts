import { requestTrackingPermissionsAsync } from 'expo-tracking-transparency'
import { Platform } from 'react-native'

export const asksForTrackingConsent = (): boolean => Platform.OS === 'ios'

export const requestTrackingConsent = async (): Promise<boolean> => (await requestTrackingPermissionsAsync()).granted
