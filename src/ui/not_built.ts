import type { Screen } from './navigation'

/** The screen of a route that has none yet. */
export const notBuilt = async (): Promise<Screen<object>> => (await import('./not_built_page')).NotBuiltPage
