import { isCompanySite } from '../session/build_settings'

/**
 * Removes personal data from a URL, so that it can be logged:
 * - For the company's websites, "https://velmor.example/kits/AB12?token=3" becomes "https://velmor.example/kits/*".
 * - For other websites, "https://zoom.example/join/AB12" becomes "https://zoom.example".
 * - "tel:+6621234567" becomes "tel:".
 */
export function redactUrl(address: string): string {
  const { scheme, site, path } = partsOf(address)
  const origin = scheme + site
  return origin && !isCompanySite(origin)
    ? origin
    : origin + path.replace(/[^/]+/g, (part) => (isWord(part) ? part : '*'))
}

const isWord = (part: string): boolean => /^([a-z]+([-_][a-z]+)*|v\d)$/i.test(part)

/**
 * Removes only what could identify a person, so that analytics can tell pages apart:
 * - "https://velmor.example/news/spring-2027?token=3" becomes "https://velmor.example/news/spring-2027".
 * - "https://zoom.example/join/AB12#ann" becomes "https://zoom.example/join/*".
 * - "tel:+6621234567" becomes "tel:".
 */
export function removeCodes(address: string): string {
  const { scheme, site, path } = partsOf(address)
  if (/^(tel|sms|mailto):/i.test(scheme)) return scheme
  return scheme + site + path.replace(/[^/]+/g, (part) => (part.split(/[-_.~+]/).every(isReadable) ? part : '*'))
}

/** Accepts words in any language, such as "Sale", "sale50", "sale2027" and "%E0%B8%A5%E0%B8%94", and short numbers. */
const isReadable = (word: string): boolean =>
  /^(@?[A-Z]?[a-z]+(\d{0,2}|20\d\d)|[A-Z]+|\d{0,5}|([^ -~]|%[89A-F][\dA-F])+)$/.test(word)

function partsOf(address: string) {
  const [, scheme = '', site = '', path = ''] = /^([a-z][a-z\d+.-]*:)?(\/\/[^/?#]*)?([^?#]*)/i.exec(address) ?? []
  return { scheme, site: site.replace(/^.*@/, '//'), path }
}
