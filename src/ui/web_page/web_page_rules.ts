import { preferredLocales } from '../../platform/device'
import { AppConfig, isOperatorSite } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'

export type PageHeaders = Readonly<Record<string, string>>

/** Who uses the app, as the operator's pages want to know it. They alone may. */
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

/** Whether this address, or origin, is one of the operator's. In production that includes that it is encrypted. */
export function isOperatorPage(url: string): boolean {
  return URL.canParse(url) && isOperatorSite(new URL(url).origin)
}

/** Asks for a page in a language, unless the address says which one it wants. */
export function withLanguage(url: string, language: string): string {
  const [, address, query = '', fragment] = /^([^?#]*)\??([^#]*)(.*)$/s.exec(url) ?? []
  if (/(^|&)language=/.test(query)) return url
  return `${address}?language=${language}${query && `&${query}`}${fragment}`
}
