import { loadTexts, type TextFiles } from '../texts'
import type { Page, RouteName, Routes, Screen, Transition } from './navigation'

/** Loads the code of a screen only when the user opens the screen, so that the app starts quickly. */
export type LoadScreen<Properties> = () => Promise<Screen<Properties>>

interface RouteOptions<Values> {
  /**
   * Name for analytics, such as "feed_page/5" for the post with the ID 5, or "feed_page/null" without an ID. If null,
   * analytics ignores the screen.
   */
  readonly screenName: string | null | ((values: Values) => string)
  readonly screen: LoadScreen<Values> | ScreenWith<Values>
  readonly transition?: Transition
  /** If true, opening this route closes all other pages. */
  readonly isHome?: boolean
  readonly onOpen?: (values: Values) => void
  /** Returns a route to open instead of this route, for example the login page for guests. */
  readonly redirect?: () => RouteName | undefined
  /** 'fails' throws an error. 'error page' opens the error page. */
  readonly ifArgumentsMissing?: 'fails' | 'error page'
}

interface ScreenWith<Values> {
  readonly load: LoadScreen<never>
  readonly properties: (values: Values) => object
}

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

type ArgumentType<Value> =
  `required ${PlainValue<NonNullable<Value>>}` | (undefined extends Value ? PlainValue<NonNullable<Value>> : never)

/** For example `{ id: 'required int', title: 'text' }`. */
type OutsideArguments<Values> = { readonly [Key in keyof Values]: ArgumentType<Values[Key]> }

type ReadArguments<Values> = (route: string, sent: unknown) => Values

/** 'never' means that only the app itself can open the route. */
type OutsideAccess<Values> = OutsideArguments<Values> | ReadArguments<Values> | 'never'

/** Routes with required arguments must define `fromOutside`. */
type FromOutside<Values> = object extends Values
  ? { readonly fromOutside?: OutsideAccess<Values> }
  : { readonly fromOutside: OutsideAccess<Values> }

type RouteTable<Names extends RouteName> = {
  readonly [Name in Names]: (RouteOptions<Routes[Name]> & FromOutside<Routes[Name]>) | RouteAction
}

type ArgumentTypes = Readonly<Record<string, string>>
type AnyOptions = RouteOptions<object> & { readonly fromOutside?: ArgumentTypes | ReadArguments<object> | 'never' }

export type AnyRoute = ShownRoute | RouteAction

interface ShownRoute extends Omit<AnyOptions, 'screen'> {
  readonly load: LoadScreen<object>
  readonly properties: (values: object) => object
}

/** Declares the routes of a feature. Pass null as `texts` if the screens only use texts from `app.json`. */
export function routeTable<Names extends RouteName>(
  texts: TextFiles | null,
  table: RouteTable<Names>,
): Readonly<Record<Names, AnyRoute>> {
  const routes = Object.entries<AnyOptions | RouteAction>(table as Readonly<Record<Names, AnyOptions | RouteAction>>)
  return Object.fromEntries(
    routes.map(([name, route]) => [name, 'run' in route ? route : withTexts(route, texts)]),
  ) as Record<Names, AnyRoute>
}

/** Converts the arguments of a route to the props of its screen. */
export function screenWith<Values, Properties extends object>(
  load: LoadScreen<Properties>,
  properties: (values: Values) => Properties,
): ScreenWith<Values> {
  return { load, properties }
}

/** Reads the arguments that a server or a web page has sent, and converts them with `translate`. */
export function convertArguments<Sent extends object, Values>(
  types: OutsideArguments<Sent>,
  translate: (sent: Sent) => Values,
): ReadArguments<Values> {
  return (route, sent) => translate(readValues(route, types as ArgumentTypes, sent) as Sent)
}

export function pageOfRoute(name: string, route: AnyRoute, sent: unknown, from: 'app' | 'outside'): Page | null {
  if ('run' in route) {
    route.run()
    return null
  }
  // The compiler has already checked arguments from within the app.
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

function withTexts({ screen, ...options }: AnyOptions, texts: TextFiles | null): ShownRoute {
  const { load, properties } = 'load' in screen ? screen : { load: screen, properties: (values: object) => values }
  // This cast is safe, because `RouteTable` has checked the props of the screen.
  return { ...options, properties, load: loadWithTexts(load as LoadScreen<object>, texts) }
}

export function loadWithTexts(load: LoadScreen<object>, texts: TextFiles | null): LoadScreen<object> {
  return async () => {
    const [screen] = await Promise.all([load(), texts && loadTexts(texts)])
    return screen
  }
}

function valuesFromOutside(route: string, rule: NonNullable<AnyOptions['fromOutside']>, sent: unknown): object {
  if (rule === 'never') throw new Error(`${route} opens only from within the app`)
  return typeof rule === 'function' ? rule(route, sent) : readValues(route, rule, sent)
}

function readValues(route: string, types: ArgumentTypes, sent: unknown): object {
  const given = typeof sent === 'object' && sent !== null ? (sent as Record<string, unknown>) : {}
  return Object.fromEntries(
    Object.entries(types).flatMap(([key, type]) => {
      const value = Object.hasOwn(given, key) ? (given[key] ?? undefined) : undefined
      const isOmitted = value === undefined && !type.startsWith('required')
      return isOmitted ? [] : [[key, readValue(route, key, type, value)]]
    }),
  )
}

function readValue(route: string, key: string, type: string, value: unknown): string | number | boolean {
  if (type.endsWith('text') && (typeof value === 'string' || typeof value === 'number')) return String(value)
  if (type.endsWith('int') && Number.isInteger(value)) return Number(value)
  if (type.endsWith('bool') && typeof value === 'boolean') return value
  throw new Error(`${route} can't open: "${key}" is missing or has the wrong type`)
}
