import { loadTexts, type TextFiles } from '../texts'
import type { Page, RouteName, Routes, Screen, Transition } from './navigation'

/** Loads a screen when it is first opened, so that start-up does not grow with the number of screens. */
export type LoadScreen<Properties> = () => Promise<Screen<Properties>>

interface RouteFacts<Values> {
  /** The name in analytics and for `popUntil`. An argument that is missing stands there as "null". */
  readonly screenName: string | ((values: Values) => string)
  readonly screen: LoadScreen<Values> | ScreenWith<Values>
  readonly transition?: Transition
  /** Takes the place of all pages, also where a link or a web page within the app leads here. */
  readonly isHome?: boolean
  /** Runs once when the page opens: analytics, opening another app. */
  readonly onOpen?: (values: Values) => void
  /** Another route that opens in place of this one, as things stand now. */
  readonly insteadNow?: () => RouteName | undefined
  /** What happens when no arguments are passed at all, though the screen needs some. */
  readonly withoutValues?: 'fails' | 'error page'
}

/** A screen that takes other properties than the arguments of the route: see `screenWith`. */
interface ScreenWith<Values> {
  readonly load: LoadScreen<never>
  readonly properties: (values: Values) => object
}

/** A route that does something, but shows no screen. */
interface RouteAction {
  readonly run: () => void
}

type PlainValue<Value> = string extends Value
  ? 'text'
  : number extends Value
    ? 'int'
    : boolean extends Value
      ? 'bool'
      : never

type ReadAs<Value> =
  `required ${PlainValue<NonNullable<Value>>}` | (undefined extends Value ? PlainValue<NonNullable<Value>> : never)

/** The arguments that count when a server or a web page opens the route, with their types. */
type OutsideValues<Values> = { readonly [Key in keyof Values]: ReadAs<Values[Key]> }

/** Makes the arguments out of what was sent in other words than the app's: see `sentAs`. */
type ReadSent<Values> = (route: string, sent: unknown) => Values

type Outside<Values> = OutsideValues<Values> | ReadSent<Values> | 'never'

/** A route that needs arguments says how they come from outside, or that it never opens from there. */
type OutsideRule<Values> = object extends Values
  ? { readonly fromOutside?: Outside<Values> }
  : { readonly fromOutside: Outside<Values> }

type RouteTable<Names extends RouteName> = {
  readonly [Name in Names]: (RouteFacts<Routes[Name]> & OutsideRule<Routes[Name]>) | RouteAction
}

type Kinds = Readonly<Record<string, string>>
type AnyFacts = RouteFacts<object> & { readonly fromOutside?: Kinds | ReadSent<object> | 'never' }

/** Any route, when only its name is known at run time. */
export type AnyRoute = ShownRoute | RouteAction

interface ShownRoute extends Omit<AnyFacts, 'screen'> {
  readonly load: LoadScreen<object>
  readonly properties: (values: object) => object
}

/**
 * Declares routes of a feature, whose texts are loaded with the first of its screens:
 * `export const accountRoutes = routeTable(accountTexts, { '/login': { … } })`. The texts of the app itself are
 * always there: null.
 */
export function routeTable<Names extends RouteName>(
  texts: TextFiles | null,
  table: RouteTable<Names>,
): Readonly<Record<Names, AnyRoute>> {
  const routes = Object.entries<AnyFacts | RouteAction>(table as Readonly<Record<Names, AnyFacts | RouteAction>>)
  return Object.fromEntries(
    routes.map(([name, route]) => [name, 'run' in route ? route : withTexts(route, texts)]),
  ) as Record<Names, AnyRoute>
}

/** For a screen that takes other properties than the arguments of its route: an address, say, and no product. */
export function screenWith<Values, Properties extends object>(
  load: LoadScreen<Properties>,
  properties: (values: Values) => Properties,
): ScreenWith<Values> {
  return { load, properties }
}

/** For a route whose arguments servers and links write in another way: the number of a tab, say, and not its name. */
export function sentAs<Sent extends object, Values>(
  kinds: OutsideValues<Sent>,
  translate: (sent: Sent) => Values,
): ReadSent<Values> {
  return (route, sent) => translate(readValues(route, kinds as Kinds, sent) as Sent)
}

/** Finds the page of a route; null when the route has done all there is to do. */
export function pageOfRoute(name: string, route: AnyRoute, sent: unknown, from: 'app' | 'outside'): Page | null {
  if ('run' in route) {
    route.run()
    return null
  }
  // The compiler has checked the values of the app's own calls.
  const values = from === 'app' ? Object(sent ?? {}) : valuesFromOutside(name, route.fromOutside ?? {}, sent)
  const { screenName, load, properties, transition = 'standard', isHome, onOpen } = route
  return {
    route: name,
    screenName: typeof screenName === 'function' ? screenName(values) : screenName,
    transition,
    isHome,
    load,
    values: properties(values),
    onOpen: () => onOpen?.(values),
  }
}

function withTexts({ screen, ...facts }: AnyFacts, texts: TextFiles | null): ShownRoute {
  const { load, properties } = 'load' in screen ? screen : { load: screen, properties: (values: object) => values }
  // The compiler has seen to it that a screen and its properties fit.
  return { ...facts, properties, load: loadWithTexts(load as LoadScreen<object>, texts) }
}

/** Loads a screen together with the texts that it shows. */
export function loadWithTexts(load: LoadScreen<object>, texts: TextFiles | null): LoadScreen<object> {
  return async () => {
    const [screen] = await Promise.all([load(), texts && loadTexts(texts)])
    return screen
  }
}

function valuesFromOutside(route: string, rule: NonNullable<AnyFacts['fromOutside']>, sent: unknown): object {
  if (rule === 'never') throw new Error(`${route} opens only from within the app`)
  return typeof rule === 'function' ? rule(route, sent) : readValues(route, rule, sent)
}

/** Picks the arguments of a route out of what a server or a web page sent; fails when one is missing or wrong. */
function readValues(route: string, kinds: Kinds, sent: unknown): object {
  const given = typeof sent === 'object' && sent !== null ? (sent as Record<string, unknown>) : {}
  return Object.fromEntries(
    Object.entries(kinds).flatMap(([key, kind]) => {
      const value = Object.hasOwn(given, key) ? (given[key] ?? undefined) : undefined
      const isLeftOut = value === undefined && !kind.startsWith('required')
      return isLeftOut ? [] : [[key, readValue(route, key, kind, value)]]
    }),
  )
}

function readValue(route: string, key: string, kind: string, value: unknown): string | number | boolean {
  if (kind.endsWith('text') && (typeof value === 'string' || typeof value === 'number')) return String(value)
  if (kind.endsWith('int') && Number.isInteger(value)) return Number(value)
  if (kind.endsWith('bool') && typeof value === 'boolean') return value
  throw new Error(`${route} can't open: "${key}" is missing or of a wrong type`)
}
