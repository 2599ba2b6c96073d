import { LocationRepository } from '../api/locations/location_repository'
import { initLogger } from '../core/console_log'
import { simCountry } from '../platform/device'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'

const log = initLogger('session_start')

/**
 * Gets the session ready, as far as the phone knows it. Where the user is served from is looked up beside that;
 * only somebody new has to wait for it. Nothing that goes wrong here holds up the app.
 */
export async function startSession(language?: string): Promise<void> {
  if (language && sharedPrefs.values.locale === null) void sharedPrefs.update({ locale: language })
  await userRepository.moveLegacyLogin()
  await readDeviceRegion()
  const region = lookUpRegion()
  if (userRepository.country === null) await region
}

async function readDeviceRegion(): Promise<void> {
  try {
    userRepository.deviceRegion = (await simCountry())?.toUpperCase() || 'TH'
  } catch (error) {
    log.error(`The country of the SIM card is unknown: ${error}`)
  }
}

async function lookUpRegion(): Promise<void> {
  const { country } = userRepository
  try {
    const { isSuccess, data } = await new LocationRepository().getLocation()
    const isChosenMeanwhile = userRepository.country !== country
    if (!isSuccess || !data?.key || isChosenMeanwhile) return
    userRepository.setRegion({ key: data.key, currency: data.currency, countryCodes: data.countryCodes })
  } catch (error) {
    log.error(`The region of the user is unknown: ${error}`)
  }
}
