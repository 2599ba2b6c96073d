import { createNavigationContainerRef, StackActions } from '@react-navigation/native'
import type { ReactNode } from 'react'
import { initLogger } from '../../core/console_log'
import { deepEqual } from '../../core/deep_equal'
import { Listeners } from '../../core/listeners'

/**
 * The screens of the app by name, each with the arguments it takes. The `routes.ts` of every feature adds its
 * own, so that each call is checked by the compiler while nobody imports a screen to open it.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the features fill it
export interface Routes {}

/** What a screen brings back when it closes, for the few that do. */
// biome-ignore lint/suspicious/noEmptyInterface: the features fill it
export interface RouteResults {}

export type RouteName = keyof Routes
type ResultOf<Name extends RouteName> = Name extends keyof RouteResults ? RouteResults[Name] : never

/** Nothing to pass where every argument may be left out. */
type ArgumentsFor<Name extends RouteName> = object extends Routes[Name]
  ? [values?: Routes[Name]]
  : [values: Routes[Name]]

/** A route with its arguments, for those who choose one and leave the opening to others. */
export type RouteRequest = {
  readonly [Name in RouteName]: { readonly route: Name; readonly values: Routes[Name] }
}[RouteName]

/** A screen takes the arguments of its route as its properties. */
export type Screen<Values> = (values: Values) => ReactNode

export type Transition = 'standard' | 'fade' | 'fullScreenDialog' | 'slideUp'

/** A screen that is ready to open. */
export interface Page {
  readonly route: string
  /** Under this name analytics and `popUntil` know the page; null is not reported. */
  readonly screenName: string | null
  readonly transition: Transition
  /** Whatever leads here, nothing stays below. */
  readonly isHome?: boolean
  readonly load: () => Promise<Screen<object>>
  readonly values: object
  /** Runs once, when the page opens. */
  readonly onOpen?: () => void
}

/**
 * Finds the page of a request; null when the request has been dealt with without one. Values from outside, sent
 * by a server or a web page, are checked first.
 */
export type PageLookup = (route: string, values: unknown, from: 'app' | 'outside') => Page | null

interface OpenPage extends Page {
  readonly openedAt: number
  readonly result: Promise<unknown>
  readonly finish: (result: unknown) => void
  /** What it brings back, whichever way it closes. */
  outcome?: unknown
  /** The request that has only led to this page. */
  readonly askedAs?: RouteRequest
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
let tooEarly: Page | undefined

/** A second tap within this time was meant for the page that is already on its way. */
const DOUBLE_TAP = 500

export function installRoutes(lookup: PageLookup): void {
  lookUp = lookup
}

/** Opens a screen above the current one. Resolves when it closes, with what it brings back. */
export function push<Name extends RouteName>(
  route: Name,
  ...[values]: ArgumentsFor<Name>
): Promise<ResultOf<Name> | undefined> {
  return openAbove(lookUp(route, values, 'app')) as Promise<ResultOf<Name> | undefined>
}

/** As `push`, for names and values that come from a server or a web page. */
export function pushNamed(route: string, values?: unknown): Promise<unknown> {
  return openAbove(lookUp(route, values, 'outside'))
}

/** Puts a screen in the place of the current one. */
export function replace<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  openInstead(route, values)
}

/** Opens the screen to which the current one has only led, and remembers by which request. */
export function leadOnTo({ route, values }: RouteRequest, askedAs: RouteRequest): void {
  openInstead(route, values, askedAs)
}

function openInstead(route: RouteName, values: unknown, askedAs?: RouteRequest): void {
  const page = lookUp(route, values, 'app')
  if (page?.isHome) showAlone(page)
  else if (page) navigator.dispatch(StackActions.replace('page', { id: register(page, askedAs) }))
}

/** Whether the page in front is what this request has opened. */
export function isInFront({ route, values }: RouteRequest): boolean {
  const page = topPage()
  return [page, page?.askedAs].some((one) => one?.route === route && deepEqual(one.values, values))
}

/** Opens a screen with nothing below it. */
export function replaceAll<Name extends RouteName>(route: Name, ...[values]: ArgumentsFor<Name>): void {
  openAlone(route, values)
}

/** As `replaceAll`, for a request that was chosen elsewhere. */
export function replaceAllWith({ route, values }: RouteRequest): void {
  openAlone(route, values)
}

function openAlone(route: RouteName, values: unknown): void {
  const page = lookUp(route, values, 'app')
  if (!page) return
  if (navigator.isReady()) showAlone(page)
  else tooEarly = page
}

/** Opens what was asked for while the stack was still being set up. */
export function openEarlyPage(): void {
  if (tooEarly) showAlone(tooEarly)
  tooEarly = undefined
}

function showAlone(page: Page): void {
  navigator.resetRoot({ index: 0, routes: [{ name: 'page', params: { id: register(page) } }] })
}

/** Closes the current screen. */
export function pop(): void {
  if (canPop()) navigator.dispatch(StackActions.pop())
}

/** Closes the screen of this route and hands its result to whoever opened it; a second tap closes nothing more. */
export function popWith<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name]): void {
  if (topPage()?.route !== route) return
  bringBack(route, result)
  pop()
}

/** From now on the screen of this route brings this back, also when a gesture or the back button closes it. */
export function bringBack<Name extends keyof RouteResults>(route: Name, result: RouteResults[Name] | undefined): void {
  const page = [...openPages.values()].findLast((open) => open.route === route)
  if (page) page.outcome = result
}

/** Closes screens until one fits, such as `(name) => name === 'dashboard_page'`; the lowest one always stays. */
export function popUntil(fits: (screenName: string | null) => boolean): void {
  const ids = stackOfIds()
  const target = ids.findLastIndex((id) => fits(openPages.get(id)?.screenName ?? null))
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

/** Keeps the values of a page in memory, out of the navigation state; answers the id under which they are. */
function register(page: Page, askedAs?: RouteRequest): string {
  pagesOpened += 1
  const id = `page-${pagesOpened}`
  let finish = (_: unknown): void => {}
  const result = new Promise<unknown>((resolve) => {
    finish = resolve
  })
  openPages.set(id, { ...page, openedAt: Date.now(), result, finish, askedAs })
  log.info(`opens ${page.route}`)
  page.onOpen?.()
  return id
}

/** The page of the first moment, before anything is decided. */
export function registerFirstPage(route: RouteName): string {
  const page = lookUp(route, undefined, 'app')
  if (!page) throw new Error(`${route} is no page to start with`)
  return register(page)
}

/** What belongs to a page, such as its dialogs, hears here when pages open and close. */
export const onPagesChanged = pageListeners.add

export const topPageId = (): string | null => stackOfIds().at(-1) ?? null
export const isPageOpen = (id: string): boolean => stackOfIds().includes(id)

/** Forgets the pages that left the stack, whichever way they did: a gesture, the back button, a call. */
export function forgetClosedPages(): void {
  const open = new Set(stackOfIds())
  for (const [id, page] of openPages) {
    if (open.has(id)) continue
    page.finish(page.outcome)
    openPages.delete(id)
  }
  pageListeners.tell()
}

async function openAbove(page: Page | null): Promise<unknown> {
  if (!page) return undefined
  const top = topPage()
  if (top?.route === page.route && top.screenName === page.screenName && Date.now() - top.openedAt < DOUBLE_TAP) {
    return top.result
  }
  if (page.isHome) return showAlone(page)
  const id = register(page)
  navigator.dispatch(StackActions.push('page', { id }))
  return openPages.get(id)?.result
}

function stackOfIds(): string[] {
  if (!navigator.isReady()) return []
  return (navigator.getRootState()?.routes ?? []).map((route) => (route.params as { id: string }).id)
}
