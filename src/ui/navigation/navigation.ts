import { createNavigationContainerRef, StackActions } from '@react-navigation/native'
import type { ReactNode } from 'react'
import { initLogger } from '../../core/console_log'
import { deepEqual } from '../../core/deep_equal'
import { Listeners } from '../../core/listeners'

/**
 * All routes with the types of their arguments. The `routes.ts` of every feature adds its own routes here. Features can
 * then open each other's screens without importing them, and the compiler checks the arguments of `push`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the features extend it
export interface Routes {}

/** Types of the results that screens return when they close. Most screens return nothing. */
// biome-ignore lint/suspicious/noEmptyInterface: the features extend it
export interface RouteResults {}

export type RouteName = keyof Routes
type ResultOf<Name extends RouteName> = Name extends keyof RouteResults ? RouteResults[Name] : never

/** Parameters of `push` after the route. If all arguments of the route are optional, `values` can be omitted. */
type ArgumentsFor<Name extends RouteName> = object extends Routes[Name]
  ? [values?: Routes[Name]]
  : [values: Routes[Name]]

export type RouteRequest = {
  readonly [Name in RouteName]: { readonly route: Name; readonly values: Routes[Name] }
}[RouteName]

export type Screen<Values> = (values: Values) => ReactNode

export type Transition = 'standard' | 'fade' | 'fullScreenDialog' | 'slideUp'

/** A route that is ready to open. `RouteOptions` in `routes.ts` explains the fields. */
export interface Page {
  readonly route: string
  /** The name for analytics and `popUntil`. If it is null, analytics doesn't report the page. */
  readonly screenName: string | null
  readonly transition: Transition
  readonly isHome?: boolean
  readonly load: () => Promise<Screen<object>>
  readonly values: object
  readonly onOpen?: () => void
}

/**
 * Returns the page of a route, or null if the route only runs an action. `from` is 'outside' if a server or a web page
 * has sent the route and its values. The values must then be validated.
 */
export type PageLookup = (route: string, values: unknown, from: 'app' | 'outside') => Page | null

interface OpenPage extends Page {
  readonly openedAt: number
  readonly result: Promise<unknown>
  readonly finish: (result: unknown) => void
  /** When the page closes, `result` resolves to this value. */
  outcome?: unknown
  readonly redirectedFrom?: RouteRequest
}

export type PageParameters = { page: { id: string } }

const log = initLogger('Navigation')
export const navigator = createNavigationContainerRef<PageParameters>()
const openPages = new Map<string, OpenPage>()
const pageListeners = new Listeners()
let lookUp: PageLookup = (route) => {
  throw new Error(`No routes are installed, so ${route} can't open`)
}
let pagesOpened = 0
let earlyPage: Page | undefined

/** In milliseconds. A second `push` of the same page within this time is an accidental double tap, and is ignored. */
const DOUBLE_TAP = 500

export function installRoutes(lookup: PageLookup): void {
  lookUp = lookup
}

/** Opens a screen above the current screen. Resolves to the result of the new screen when that screen closes. */
export function push<Name extends RouteName>(
  route: Name,
  ...[values]: ArgumentsFor<Name>
): Promise<ResultOf<Name> | undefined> {
  return pushPage(lookUp(route, values, 'app')) as Promise<ResultOf<Name> | undefined>
}

/** Like `push`, but for routes and arguments from a server or a web page. */
export function pushNamed(route: string, values?: unknown): Promise<unknown> {
  return pushPage(lookUp(route, values, 'outside'))
}

export function replace<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  replaceTopPage(route, values)
}

/**
 * Replaces a screen that only redirects, such as the page for links, with its destination. `redirectedFrom` is the
 * route of the replaced screen. While the destination is in front, `isInFront` returns true for both routes.
 */
export function redirectTo({ route, values }: RouteRequest, redirectedFrom: RouteRequest): void {
  replaceTopPage(route, values, redirectedFrom)
}

function replaceTopPage(route: RouteName, values: unknown, redirectedFrom?: RouteRequest): void {
  const page = lookUp(route, values, 'app')
  if (page?.isHome) resetStackTo(page)
  else if (page) navigator.dispatch(StackActions.replace('page', { id: register(page, redirectedFrom) }))
}

/** True if the page in front was opened with this route and these values, or if this route redirected to the page. */
export function isInFront({ route, values }: RouteRequest): boolean {
  const page = topPage()
  return [page, page?.redirectedFrom].some((request) => request?.route === route && deepEqual(request.values, values))
}

export function replaceAll<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  resetStackToRoute(route, values)
}

export function replaceAllWith({ route, values }: RouteRequest): void {
  resetStackToRoute(route, values)
}

function resetStackToRoute(route: RouteName, values: unknown): void {
  const page = lookUp(route, values, 'app')
  if (!page) return
  if (navigator.isReady()) resetStackTo(page)
  else earlyPage = page
}

/** Opens the page that `replaceAll` could not open yet, because the navigator was not ready. */
export function openEarlyPage(): void {
  if (earlyPage) resetStackTo(earlyPage)
  earlyPage = undefined
}

function resetStackTo(page: Page): void {
  navigator.resetRoot({ index: 0, routes: [{ name: 'page', params: { id: register(page) } }] })
}

export function pop(): void {
  if (canPop()) navigator.dispatch(StackActions.pop())
}

/** Closes the screen in front if it has this route. The `push` call that opened the screen resolves to `result`. */
export function popWith<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name]): void {
  if (topPage()?.route !== route) return
  setResult(route, result)
  pop()
}

/** Sets the result of a screen before it closes. The `push` call that opened the screen then resolves to `result`. */
export function setResult<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name] | undefined): void {
  const page = [...openPages.values()].findLast((open) => open.route === route)
  if (page) page.outcome = result
}

/** Closes screens until `matches` returns true for the name of the top screen. The lowest screen always stays open. */
export function popUntil(matches: (screenName: string | null) => boolean): void {
  const ids = stackOfIds()
  const target = ids.findLastIndex((id) => matches(openPages.get(id)?.screenName ?? null))
  const count = ids.length - 1 - Math.max(target, 0)
  if (count > 0) navigator.dispatch(StackActions.pop(count))
}

export const canPop = (): boolean => navigator.isReady() && navigator.canGoBack()

export function pageOf(id: string): Page | undefined {
  return openPages.get(id)
}

export function topPage(): OpenPage | undefined {
  return openPages.get(stackOfIds().at(-1) ?? '')
}

/** Stores a page and returns its ID. React Navigation only gets this ID, because the values of a page can be secret. */
function register(page: Page, redirectedFrom?: RouteRequest): string {
  pagesOpened += 1
  const id = `page-${pagesOpened}`
  let finish = (_: unknown): void => {}
  const result = new Promise<unknown>((resolve) => {
    finish = resolve
  })
  openPages.set(id, { ...page, openedAt: Date.now(), result, finish, redirectedFrom })
  log.info(`opens ${page.route}`)
  page.onOpen?.()
  return id
}

export function registerFirstPage(route: RouteName): string {
  const page = lookUp(route, undefined, 'app')
  if (!page) throw new Error(`${route} can't be the first page`)
  return register(page)
}

export const onPagesChanged = pageListeners.add

export const topPageId = (): string | null => stackOfIds().at(-1) ?? null
export const isPageOpen = (id: string): boolean => stackOfIds().includes(id)

/** Removes closed pages from `openPages`, and resolves the promises of the `push` calls that opened these pages. */
export function forgetClosedPages(): void {
  const open = new Set(stackOfIds())
  for (const [id, page] of openPages) {
    if (open.has(id)) continue
    page.finish(page.outcome)
    openPages.delete(id)
  }
  pageListeners.notify()
}

async function pushPage(page: Page | null): Promise<unknown> {
  if (!page) return undefined
  const top = topPage()
  if (top?.route === page.route && top.screenName === page.screenName && Date.now() - top.openedAt < DOUBLE_TAP) {
    return top.result
  }
  if (page.isHome) return resetStackTo(page)
  const id = register(page)
  navigator.dispatch(StackActions.push('page', { id }))
  return openPages.get(id)?.result
}

function stackOfIds(): string[] {
  if (!navigator.isReady()) return []
  return (navigator.getRootState()?.routes ?? []).map((route) => (route.params as { id: string }).id)
}
