import type { Page, RouteName, Routes, Screen, Transition } from './navigation'
import { loadTexts, type TextFiles } from './texts'

/** How an argument is read when a server or a web page names the route. */
type ValueKind = 'text' | 'int' | 'bool' | 'required text' | 'required int' | 'required bool'

interface RouteFacts<Values> {
  /** The name in analytics and for `popUntil`. */
  readonly screenName: string | null | ((values: Values) => string)
  /** Loads the screen when it is first opened, so that start-up does not grow with the number of screens. */
  readonly screen: () => Promise<Screen<Values>>
  readonly transition?: Transition
  /** Runs once when the route is asked for: analytics, opening another app. */
  readonly onOpen?: (values: Values) => void
  /** Another route that answers in place of this one for now. */
  readonly insteadNow?: () => RouteName | undefined
}

/** A route that needs arguments says how they come from outside, or that it never opens from there. */
type OutsideRule<Values> = object extends Values
  ? { readonly fromOutside?: { readonly [Key in keyof Values]?: ValueKind } }
  : { readonly fromOutside: { readonly [Key in keyof Values]?: ValueKind } | 'never' }

/** A route that does something, but shows no screen. */
interface RouteAction {
  readonly run: () => void
}

type RouteTable<Names extends RouteName> = {
  readonly [Name in Names]: (RouteFacts<Routes[Name]> & OutsideRule<Routes[Name]>) | RouteAction
}

/** Any route, when only its name is known at run time. */
export type AnyRoute =
  (RouteFacts<never> & { readonly fromOutside?: Readonly<Record<string, ValueKind>> | 'never' }) | RouteAction

/**
 * Declares routes of a feature, whose texts are loaded with the first of its screens:
 * `export const accountRoutes = routeTable(accountTexts, { '/login': { … } })`.
 */
export function routeTable<Names extends RouteName>(
  texts: TextFiles,
  table: RouteTable<Names>,
): Readonly<Record<Names, AnyRoute>> {
  const routes = Object.entries<AnyRoute>(table as Readonly<Record<Names, AnyRoute>>)
  return Object.fromEntries(
    routes.map(([name, route]) => [
      name,
      'run' in route ? route : { ...route, screen: withTexts(route.screen, texts) },
    ]),
  ) as Record<Names, AnyRoute>
}

/** Finds the page of a route; null when the route has done all there is to do. */
export function pageOfRoute(name: string, route: AnyRoute, sent: unknown, from: 'app' | 'outside'): Page | null {
  if ('run' in route) {
    route.run()
    return null
  }
  const values = from === 'app' ? (sent ?? {}) : readValues(name, route.fromOutside ?? {}, sent)
  // The compiler has checked the values of the app's own calls, and `readValues` those from outside.
  const { screenName, screen, transition = 'standard', onOpen } = route as RouteFacts<object>
  onOpen?.(values)
  return {
    route: name,
    screenName: typeof screenName === 'function' ? screenName(values) : screenName,
    transition,
    load: screen,
    values,
  }
}

/** What stands for a missing argument in a screen name. */
export const named = (value: string | number | null | undefined): string => String(value ?? null)

function withTexts<Loaded>(screen: () => Promise<Loaded>, texts: TextFiles): () => Promise<Loaded> {
  return async () => {
    const [loaded] = await Promise.all([screen(), loadTexts(texts)])
    return loaded
  }
}

/** Picks the arguments of a route out of what a server or a web page sent; fails when one is missing or wrong. */
function readValues(route: string, kinds: Readonly<Record<string, ValueKind>> | 'never', sent: unknown): object {
  if (kinds === 'never') throw new Error(`${route} opens only from within the app`)
  const given = typeof sent === 'object' && sent !== null ? (sent as Record<string, unknown>) : {}
  return Object.fromEntries(
    Object.entries(kinds).flatMap(([key, kind]) => {
      const isLeftOut = (given[key] ?? undefined) === undefined && !kind.startsWith('required')
      return isLeftOut ? [] : [[key, readValue(route, key, kind, given[key])]]
    }),
  )
}

function readValue(route: string, key: string, kind: ValueKind, value: unknown): string | number | boolean {
  if (kind.endsWith('text') && (typeof value === 'string' || typeof value === 'number')) return String(value)
  if (kind.endsWith('int') && typeof value === 'number' && Number.isInteger(value)) return value
  if (kind.endsWith('bool') && typeof value === 'boolean') return value
  throw new Error(`${route} can't open: "${key}" is missing or of a wrong type`)
}
