import { isOperatorSite } from '../session/build_settings'

/** A link that leads into the app. What a "/redirect" link wraps has been taken out. */
export interface AppLink {
  readonly url: string
  /** "/report/premium" */
  readonly path: string
  readonly segments: readonly string[]
  readonly queryParameters: Readonly<Record<string, string>>
}

/** Reads a link; null when it is none, or comes from elsewhere than the operator or the app itself. */
export function readAppLink(url: string): AppLink | null {
  const link = parse(url)
  if (!link || !isOurs(link)) return null
  const queryParameters = Object.fromEntries(link.searchParams)
  const wrapped = link.pathname === '/redirect' && queryParameters.path
  const { href, pathname } = (wrapped && parse(wrapped, link)) || link
  return { url: href, path: pathname, segments: pathname.split('/').filter(Boolean).map(decode), queryParameters }
}

function parse(url: string, base?: URL): URL | null {
  try {
    return new URL(url, base)
  } catch {
    return null
  }
}

function isOurs({ protocol, origin }: URL): boolean {
  return ['velmordna:', 'velmorcare:'].includes(protocol) || isOperatorSite(origin)
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
