import { isCompanySite } from '../session/build_settings'

/**
 * Removes personal data from a URL, so that it can be logged:
 * - For the company's websites, "https://velmor.example/kits/AB12?token=3" becomes "https://velmor.example/kits/*".
 * - For other websites, "https://zoom.example/join/AB12" becomes "https://zoom.example".
 * - "tel:+6621234567" becomes "tel:".
 */
export function redactUrl(address: string): string {
  const [, scheme = '', site = '', path = ''] = /^([a-z][a-z\d+.-]*:)?(\/\/[^/?#]*)?([^?#]*)/i.exec(address) ?? []
  const origin = scheme + site.replace(/^.*@/, '//')
  return origin && !isCompanySite(origin)
    ? origin
    : origin + path.replace(/[^/]+/g, (part) => (isWord(part) ? part : '*'))
}

const isWord = (part: string): boolean => /^([a-z]+([-_][a-z]+)*|v\d)$/i.test(part)
