import { createNavigationContainerRef, StackActions } from '@react-navigation/native'
import type { ReactNode } from 'react'
import { initLogger } from '../../core/console_log'
import { deepEqual } from '../../core/deep_equal'
import { Listeners } from '../../core/listeners'

/** All routes with the types of their arguments. Each feature adds its routes in its own `routes.ts`. */
// biome-ignore lint/suspicious/noEmptyInterface: the features extend it
export interface Routes {}

/** The results that screens return when they close. Most screens return nothing. */
// biome-ignore lint/suspicious/noEmptyInterface: the features extend it
export interface RouteResults {}

export type RouteName = keyof Routes
type ResultOf<Name extends RouteName> = Name extends keyof RouteResults ? RouteResults[Name] : never

/** If all arguments of a route are optional, `values` can be omitted. */
type ArgumentsFor<Name extends RouteName> = object extends Routes[Name]
  ? [values?: Routes[Name]]
  : [values: Routes[Name]]

export type RouteRequest = {
  readonly [Name in RouteName]: { readonly route: Name; readonly values: Routes[Name] }
}[RouteName]

export type Screen<Values> = (values: Values) => ReactNode

export type Transition = 'standard' | 'fade' | 'fullScreenDialog' | 'slideUp'

export interface Page {
  readonly route: string
  /** Null if analytics should ignore the page. */
  readonly screenName: string | null
  readonly transition: Transition
  readonly isHome?: boolean
  readonly load: () => Promise<Screen<object>>
  readonly values: object
  readonly onOpen?: () => void
}

/** Returns null if the route opens no page. Values from 'outside', for example from a web page, must be validated. */
export type PageLookup = (route: string, values: unknown, from: 'app' | 'outside') => Page | null

interface OpenPage extends Page {
  readonly openedAt: number
  readonly result: Promise<unknown>
  readonly finish: (result: unknown) => void
  /** When the page closes, `result` resolves to this value. */
  outcome?: unknown
  readonly redirectedFrom?: RouteRequest
  /** True if the dashboard is open below this page, but the back button must not return to it. */
  readonly isAboveHome?: boolean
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

/** Ignore a second `push` of the same page within this time. */
const REPEATED_PUSH_MS = 500

export function installRoutes(lookup: PageLookup): void {
  lookUp = lookup
}

/** Opens a screen. When the screen closes, the promise resolves to its result. */
export function push<Name extends RouteName>(
  route: Name,
  ...[values]: ArgumentsFor<Name>
): Promise<ResultOf<Name> | undefined> {
  return pushPage(lookUp(route, values, 'app')) as Promise<ResultOf<Name> | undefined>
}

/** Opens a route that a server or a web page has sent. Validates the arguments. */
export function pushNamed(route: string, values?: unknown): Promise<unknown> {
  return pushPage(lookUp(route, values, 'outside'))
}

export function replace<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  replaceTopPage(route, values)
}

/** Replaces a screen that only redirects, such as `/link`, with the screen that the user wants to see. */
export function redirectTo({ route, values }: RouteRequest, redirectedFrom: RouteRequest): void {
  replaceTopPage(route, values, redirectedFrom)
}

/** Like `redirectTo`, but also closes all other screens. */
export function redirectAllTo({ route, values }: RouteRequest): void {
  resetStackToRoute(route, values)
}

function replaceTopPage(route: RouteName, values: unknown, redirectedFrom?: RouteRequest): void {
  const page = lookUp(route, values, 'app')
  if (page?.isHome) resetStackTo(page)
  else if (page) navigator.dispatch(StackActions.replace('page', { id: register(page, { redirectedFrom }) }))
}

/** Returns true if the visible page was opened with this route and these values, directly or through a redirect. */
export function isInFront({ route, values }: RouteRequest): boolean {
  const page = topPage()
  return [page, page?.redirectedFrom].some((request) => request?.route === route && deepEqual(request.values, values))
}

export function replaceAll<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  resetStackToRoute(route, values)
}

/** Like `replaceAll`, but keeps the dashboard, so that `returnHome` can show it again without loading it. */
export function replaceAllAboveHome<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  const page = lookUp(route, values, 'app')
  if (!page) return
  const home = isHomeOpen() ? openRoutes().slice(0, 1) : []
  const opened = routeOf(register(page, { isAboveHome: home.length > 0 }))
  navigator.resetRoot({ index: home.length, routes: [...home, opened] })
}

/** Loads this home page below the visible page, so that `returnHome` can show it without a delay. */
export function loadHomeBelow<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  const home = lookUp(route, values, 'app')
  const top = topPage()
  if (!home || !top || isHomeOpen()) return
  openPages.set(topPageId() ?? '', { ...top, isAboveHome: true })
  const routes = openRoutes()
  navigator.resetRoot({ index: routes.length, routes: [routeOf(register(home)), ...routes] })
}

/** The keys tell React Navigation that the pages are still the same. */
const openRoutes = () =>
  (navigator.getRootState()?.routes ?? []).map(({ key, name, params }) => ({ key, name, params }))

/** Closes the visible page, and the dashboard below the other pages. Returns false if there are no other pages. */
export function popWithoutHome(): boolean {
  const routes = openRoutes().slice(isHomeOpen() ? 1 : 0, -1)
  if (routes.length > 0) navigator.resetRoot({ index: routes.length - 1, routes })
  return routes.length > 0
}

/** Closes all pages above the dashboard. Returns false if no dashboard is open. */
export function returnHome(): boolean {
  if (!isHomeOpen()) return false
  popUntil(() => false)
  return true
}

const isHomeOpen = (): boolean => openPages.get(stackOfIds()[0] ?? '')?.isHome ?? false

export function replaceAllWith({ route, values }: RouteRequest): void {
  resetStackToRoute(route, values)
}

function resetStackToRoute(route: RouteName, values: unknown): void {
  const page = lookUp(route, values, 'app')
  if (!page) return
  if (navigator.isReady()) resetStackTo(page)
  else earlyPage = page
}

/** Opens the page that `replaceAll` requested before the navigator was ready. */
export function openEarlyPage(): void {
  if (earlyPage) resetStackTo(earlyPage)
  earlyPage = undefined
}

function resetStackTo(page: Page): void {
  navigator.resetRoot({ index: 0, routes: [routeOf(register(page))] })
}

const routeOf = (id: string) => ({ name: 'page', params: { id } }) as const

export function pop(): void {
  if (canPop()) navigator.dispatch(StackActions.pop())
}

/** Closes the top screen with a result. Does nothing if the top screen has a different route. */
export function popWith<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name]): void {
  if (topPage()?.route !== route) return
  setResult(route, result)
  pop()
}

/** Sets the result that `push` resolves to when the screen closes. */
export function setResult<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name] | undefined): void {
  const page = [...openPages.values()].findLast((open) => open.route === route)
  if (page) page.outcome = result
}

/** Closes the pages above the last page that matches. If no page matches, closes all pages above the first page. */
export function popUntil(matches: (route: RouteName, screenName: string | null) => boolean): void {
  const ids = stackOfIds()
  const target = ids.findLastIndex((id) => {
    const page = openPages.get(id)
    return page !== undefined && matches(page.route as RouteName, page.screenName)
  })
  const count = ids.length - 1 - Math.max(target, 0)
  if (count > 0) navigator.dispatch(StackActions.pop(count))
}

export const canPop = (): boolean => navigator.isReady() && navigator.canGoBack() && !topPage()?.isAboveHome

export function pageOf(id: string): Page | undefined {
  return openPages.get(id)
}

export function topPage(): OpenPage | undefined {
  return openPages.get(stackOfIds().at(-1) ?? '')
}

/** Stores the page, and returns its ID. React Navigation gets only the ID, because the page can contain secrets. */
function register(page: Page, options: Pick<OpenPage, 'redirectedFrom' | 'isAboveHome'> = {}): string {
  pagesOpened += 1
  const id = `page-${pagesOpened}`
  let finish = (_: unknown): void => {}
  const result = new Promise<unknown>((resolve) => {
    finish = resolve
  })
  openPages.set(id, { ...page, openedAt: Date.now(), result, finish, ...options })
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

/** For each page that has closed, resolves the promise that `push` returned. */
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
  if (top && isSamePage(page, top) && Date.now() - top.openedAt < REPEATED_PUSH_MS) return top.result
  if (page.isHome) return resetStackTo(page)
  const id = register(page)
  navigator.dispatch(StackActions.push('page', { id }))
  return openPages.get(id)?.result
}

/** Also returns true if `top` has just replaced the same page, because that page was a redirect such as `/link`. */
const isSamePage = (page: Page, top: OpenPage): boolean =>
  (top.route === page.route && top.screenName === page.screenName) || top.redirectedFrom?.route === page.route

function stackOfIds(): string[] {
  if (!navigator.isReady()) return []
  return (navigator.getRootState()?.routes ?? []).map((route) => (route.params as { id: string }).id)
}
