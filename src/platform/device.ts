import * as Application from 'expo-application'
import * as Cellular from 'expo-cellular'
import * as Device from 'expo-device'
import { getLocales } from 'expo-localization'
import { Platform } from 'react-native'

export type OperatingSystem = 'android' | 'ios'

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

/** The country of the SIM card, such as "th"; null without one. */
export const simCountry = (): Promise<string | null> => Cellular.getIsoCountryCodeAsync()

/** The languages of the phone, the preferred one first: "en-US", "th-TH". */
export const preferredLocales = (): readonly string[] => getLocales().map((locale) => locale.languageTag)
