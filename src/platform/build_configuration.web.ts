import Constants from 'expo-constants'

/** The server that hands out the web build says what it is; with live reload the build itself does. */
export const buildConfiguration: unknown =
  (globalThis as { velmorBuild?: unknown }).velmorBuild ?? Constants.expoConfig?.extra?.build
