import Constants from 'expo-constants'

/** The sandbox adds `velmorBuild` to the page. The development server doesn't, so the build's own settings apply. */
export const buildConfiguration: unknown =
  (globalThis as { velmorBuild?: unknown }).velmorBuild ?? Constants.expoConfig?.extra?.build
