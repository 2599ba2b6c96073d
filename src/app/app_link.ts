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
  return link && isOurs(link) ? unwrap(link) : null
}

/** Reads a link of which only the path is left, as messages and pages name it: "/report/premium". */
export function readAppPath(path: string, queryParameters: AppLink['queryParameters']): AppLink | null {
  const link = readAppLink(path) ?? readAppLink(`velmordna://app/${path.replace(/^\/+/, '')}`)
  return link && { ...link, queryParameters: { ...queryParameters, ...link.queryParameters } }
}

function unwrap(link: URL): AppLink {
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
