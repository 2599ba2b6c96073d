import type { Screen } from './navigation'

/** The screen of a route that has none yet. */
export const notBuilt = (): Promise<Screen<object>> => import('./not_built_page').then((file) => file.NotBuiltPage)
