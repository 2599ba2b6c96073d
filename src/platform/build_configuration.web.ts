import Constants from 'expo-constants'

/** The sandbox sets `velmorBuild` in the pages that it serves. */
export const buildConfiguration: unknown =
  (globalThis as { velmorBuild?: unknown }).velmorBuild ?? Constants.expoConfig?.extra?.build
