import type { DeviceFacts } from './device'
import { phone } from './phone'

export const deviceFacts = (): DeviceFacts => ({
  operatingSystem: phone.settings.platform,
  model: phone.settings.model,
  appVersion: phone.settings.appVersion,
  buildNumber: phone.settings.buildNumber,
})

export const simCountry = async (): Promise<string | null> => phone.settings.region

export const preferredLocales = (): readonly string[] => [phone.settings.locale]
