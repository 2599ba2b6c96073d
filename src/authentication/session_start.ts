import { LocationRepository } from '../api/locations/location_repository'
import { initLogger } from '../core/console_log'
import type { Language } from '../core/language'
import { simCountry } from '../platform/device'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'

const log = initLogger('session_start')

/** Prepares the stored session, and loads the user's region. */
export async function startSession(language?: Language): Promise<void> {
  if (language && sharedPrefs.values.locale === null) void sharedPrefs.update({ locale: language })
  await userRepository.moveLegacyLogin()
  await readDeviceRegion()
  const regionLoaded = loadRegion()
  if (userRepository.country === null) await regionLoaded
}

async function readDeviceRegion(): Promise<void> {
  try {
    userRepository.deviceRegion = (await simCountry())?.toUpperCase() || 'TH'
  } catch (error) {
    log.error(`The country of the SIM card is unknown: ${error}`)
  }
}

async function loadRegion(): Promise<void> {
  const { country } = userRepository
  try {
    const { isSuccess, data } = await new LocationRepository().getLocation()
    const hasChanged = userRepository.country !== country
    if (!isSuccess || !data?.key || hasChanged) return
    userRepository.setRegion({ key: data.key, currency: data.currency, countryCodes: data.countryCodes })
  } catch (error) {
    log.error(`The region of the user is unknown: ${error}`)
  }
}
