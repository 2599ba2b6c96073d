import { build } from '../session/build_settings'

/** A link that leads into the app. */
export interface AppLink {
  readonly url: string
  /** "/report/premium"; what a "/redirect" link wraps is taken out. */
  readonly path: string
  readonly segments: readonly string[]
  readonly queryParameters: Readonly<Record<string, string>>
}

/** Reads a link; null when it is none, or comes from elsewhere than the operator or the app itself. */
export function readAppLink(url: string): AppLink | null {
  const address = parse(url)
  if (!address || !isOurs(address)) return null
  const queryParameters = Object.fromEntries(address.searchParams)
  const isWrapped = address.pathname === '/redirect' && queryParameters.path
  const path = isWrapped ? new URL(isWrapped, build().BASE_URL).pathname : address.pathname
  return { url, path, segments: path.split('/').filter(Boolean).map(decode), queryParameters }
}

/** The part of a link that may be logged: codes and tokens come later in the path. */
export const topicOf = (link: AppLink): string => link.segments[0] ?? ''

function parse(url: string): URL | null {
  try {
    return new URL(url)
  } catch {
    return null
  }
}

function isOurs(address: URL): boolean {
  const { BASE_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL } = build()
  if (['velmordna:', 'velmorcare:'].includes(address.protocol)) return true
  return [BASE_URL, BASE_CARE_URL, VELMOR_SHOP_WWW_URL].some((site) => new URL(site).origin === address.origin)
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
