import * as Application from 'expo-application'
import * as Cellular from 'expo-cellular'
import * as Device from 'expo-device'
import { getLocales } from 'expo-localization'
import { Platform } from 'react-native'

type OperatingSystem = 'android' | 'ios'

export interface DeviceFacts {
  readonly operatingSystem: OperatingSystem
  readonly model: string | null
  readonly appVersion: string | null
  readonly buildNumber: string | null
}

export const deviceFacts = (): DeviceFacts => ({
  operatingSystem: Platform.OS === 'ios' ? 'ios' : 'android',
  model: Device.modelName,
  appVersion: Application.nativeApplicationVersion,
  buildNumber: Application.nativeBuildVersion,
})

/** Returns the country of the SIM card, such as "th". On iOS, returns the region from the settings. */
export async function simCountry(): Promise<string | null> {
  if (Platform.OS === 'ios') return getLocales()[0]?.regionCode?.toLowerCase() ?? null
  return (await Cellular.getIsoCountryCodeAsync()) || null
}

export const preferredLocales = (): readonly string[] => getLocales().map((locale) => locale.languageTag)
