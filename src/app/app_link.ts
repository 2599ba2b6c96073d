import { isCompanySite } from '../session/build_settings'

export interface AppLink {
  readonly url: string
  readonly path: string
  readonly segments: readonly string[]
  readonly queryParameters: Readonly<Record<string, string>>
}

/** Parses a link to the app or to the company's website. Returns null for all other URLs. */
export function readAppLink(url: string): AppLink | null {
  const link = parse(url)
  return link && isCompanyLink(link) ? resolveRedirect(link) : null
}

/**
 * Like `readAppLink`, but also accepts a path without a host, such as "/report/premium". Push messages and web pages
 * use such paths.
 */
export function readAppPath(path: string, queryParameters: AppLink['queryParameters']): AppLink | null {
  const link = readAppLink(path) ?? readAppLink(`velmordna://app/${path.replace(/^\/+/, '')}`)
  return link && { ...link, queryParameters: { ...queryParameters, ...link.queryParameters } }
}

/** Replaces a link such as "/redirect?path=/feed" with its target, "/feed". */
function resolveRedirect(link: URL): AppLink {
  const { path: wrapped } = Object.fromEntries(link.searchParams)
  const target = (link.pathname === '/redirect' && wrapped && parse(wrapped, link)) || link
  return {
    url: target.href,
    path: target.pathname,
    segments: target.pathname.split('/').filter(Boolean).map(decode),
    queryParameters: Object.fromEntries([...link.searchParams, ...target.searchParams]),
  }
}

function parse(url: string, base?: URL): URL | null {
  try {
    return new URL(url, base)
  } catch {
    return null
  }
}

function isCompanyLink({ protocol, origin }: URL): boolean {
  return ['velmordna:', 'velmorcare:'].includes(protocol) || isCompanySite(origin)
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
