import { isOperatorSite } from '../session/build_settings'

/**
 * What of an address may be logged. The query and the fragment can hold codes and names, a path on a foreign site the
 * way into a consultation, and on the operator's whatever is no plain word: ids, codes and emails. Of a phone number or
 * an email only the kind is left.
 */
export function publicPartOf(address: string): string {
  const [, scheme = '', site = '', path = ''] = /^([a-z][a-z\d+.-]*:)?(\/\/[^/?#]*)?([^?#]*)/i.exec(address) ?? []
  const origin = scheme + site.replace(/^.*@/, '//')
  return origin && !isOperatorSite(origin)
    ? origin
    : origin + path.replace(/[^/]+/g, (part) => (isWord(part) ? part : '*'))
}

const isWord = (part: string): boolean => /^([a-z]+([-_][a-z]+)*|v\d)$/i.test(part)
