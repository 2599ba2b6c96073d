import { requestTrackingPermissionsAsync } from 'expo-tracking-transparency'
import { Platform } from 'react-native'

/** Only iOS asks; elsewhere tracking is allowed by the system. */
export const asksForTrackingConsent = (): boolean => Platform.OS === 'ios'

export const requestTrackingConsent = async (): Promise<boolean> => (await requestTrackingPermissionsAsync()).granted
