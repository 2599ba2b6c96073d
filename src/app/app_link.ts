import { isCompanySite } from '../session/build_settings'

export interface AppLink {
  readonly url: string
  readonly path: string
  readonly segments: readonly string[]
  readonly queryParameters: Readonly<Record<string, string>>
}

/** Returns null if the URL is not a link to the app or to the company's website. */
export function readAppLink(url: string): AppLink | null {
  const link = parse(url)
  return link && isCompanyLink(link) ? resolveRedirect(link) : null
}

/** Accepts a full link, or only a path such as "/report/premium". */
export function readAppPath(path: string, queryParameters: AppLink['queryParameters']): AppLink | null {
  const link = readAppLink(path) ?? readAppLink(`velmordna://app/${path.replace(/^\/+/, '')}`)
  return link && { ...link, queryParameters: { ...queryParameters, ...link.queryParameters } }
}

/** Replaces "/redirect?path=/feed" with "/feed". */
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
