import type { Language, LanguageCode } from '../../core/language'
import { preferredLocales } from '../../platform/device'
import { AppConfig } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'

export type PageHeaders = Readonly<Record<string, string>>

/** These headers identify the user. Send them only to the company's websites. */
export function sessionHeaders() {
  const { profileId, isTracking, locale, appVersion, country, deviceRegion } = userRepository
  return {
    'x-access-token': userRepository.getToken() ?? '',
    'member-profile-id': String(profileId),
    'tracking-enabled': String(isTracking),
    'profile-id': String(profileId),
    language: locale,
    'app-version': appVersion ?? '',
    'app-name': AppConfig.appName,
    'app-locale': (preferredLocales()[0] ?? '').replaceAll('-', '_'),
    'user-country': country ?? '',
    'device-region': deviceRegion ?? '',
  }
}

export function withLanguage(url: string, language: Language | LanguageCode): string {
  const [, address, query = '', fragment] = /^([^?#]*)\??([^#]*)(.*)$/s.exec(url) ?? []
  if (/(^|&)language=/.test(query)) return url
  return `${address}?language=${language}${query && `&${query}`}${fragment}`
}
