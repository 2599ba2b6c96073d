import Constants from 'expo-constants'

/** If the sandbox serves the page, it sets `velmorBuild`. Otherwise, the settings of the build apply. */
export const buildConfiguration: unknown =
  (globalThis as { velmorBuild?: unknown }).velmorBuild ?? Constants.expoConfig?.extra?.build
