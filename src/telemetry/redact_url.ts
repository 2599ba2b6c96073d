import { isCompanySite } from '../session/build_settings'

/**
 * Removes personal data from a URL, so that it can be logged:
 * - URLs of the company's sites lose query and fragment. Path segments that can be IDs, codes or emails become "*".
 * - URLs of other sites also lose their path, because anyone could join a video consultation with the full URL.
 * - Phone numbers and emails are reduced to "tel:" and "mailto:".
 */
export function redactUrl(address: string): string {
  const [, scheme = '', site = '', path = ''] = /^([a-z][a-z\d+.-]*:)?(\/\/[^/?#]*)?([^?#]*)/i.exec(address) ?? []
  const origin = scheme + site.replace(/^.*@/, '//')
  return origin && !isCompanySite(origin)
    ? origin
    : origin + path.replace(/[^/]+/g, (part) => (isWord(part) ? part : '*'))
}

const isWord = (part: string): boolean => /^([a-z]+([-_][a-z]+)*|v\d)$/i.test(part)
