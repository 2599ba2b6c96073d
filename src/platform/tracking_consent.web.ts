import { phone } from './phone'

export const asksForTrackingConsent = (): boolean => phone.settings.platform === 'ios'

export const requestTrackingConsent = async (): Promise<boolean> => phone.settings.permissions.tracking !== 'denied'
