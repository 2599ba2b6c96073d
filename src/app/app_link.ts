import { isCompanySite } from '../session/build_settings'
import linkTopics from './link_topics.json'

type Topic = keyof typeof linkTopics

const topics = Object.keys(linkTopics) as Topic[]
/** Links can have other endings, such as "/coupons/X". */
const couponTopics = ['coupon-scan', 'coupon'] as const

export interface AppLink {
  readonly url: string
  readonly path: string
  /** The topic and the segments after it: ["feed", "12"] for "/th/feed/12". Empty if the app does not know the link. */
  readonly segments: readonly [topic?: Topic, ...details: string[]]
  readonly queryParameters: Readonly<Record<string, string>>
}

/** Returns null if the URL is not a link to the app or to the company's website. */
export function readAppLink(url: string): AppLink | null {
  const link = parse(url)
  return link && isCompanyLink(link) ? resolveRedirect(link) : null
}

/** Accepts a full link, or only a path such as "/report/premium". Links to other websites open the app's main tab. */
export function readAppPath(path: string, queryParameters: AppLink['queryParameters']): AppLink | null {
  const ownPath = parse(path) ? '' : path.replace(/^\/+/, '')
  const link = readAppLink(path) ?? readAppLink(`velmordna://app/${ownPath}`)
  return link && { ...link, queryParameters: { ...queryParameters, ...link.queryParameters } }
}

/** Replaces "/redirect?path=/feed" with "/feed". */
function resolveRedirect(link: URL): AppLink {
  const { path: wrapped } = Object.fromEntries(link.searchParams)
  const target = (link.pathname.endsWith('/redirect') && wrapped && parse(wrapped, link)) || link
  return {
    url: target.href,
    path: target.pathname,
    segments: segmentsFromTopic(target.pathname.split('/').filter(Boolean).map(decode)),
    queryParameters: Object.fromEntries([...link.searchParams, ...target.searchParams]),
  }
}

function segmentsFromTopic([first, ...others]: readonly string[]): AppLink['segments'] {
  if (first === undefined) return []
  const topic = topics.find((known) => known === first) ?? couponTopics.find((start) => first.startsWith(start))
  return topic ? [topic, ...others] : segmentsFromTopic(others)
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
