import { requestTrackingPermissionsAsync } from 'expo-tracking-transparency'
import { Platform } from 'react-native'

/** Only iOS requires the user's consent to tracking. */
export const asksForTrackingConsent = (): boolean => Platform.OS === 'ios'

export const requestTrackingConsent = async (): Promise<boolean> => (await requestTrackingPermissionsAsync()).granted
