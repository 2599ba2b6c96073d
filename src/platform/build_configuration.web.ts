import Constants from 'expo-constants'

/**
 * The sandbox sets `velmorBuild` in the pages that it serves. Without the sandbox, the settings from `app.config.ts`
 * apply.
 */
export const buildConfiguration: unknown =
  (globalThis as { velmorBuild?: unknown }).velmorBuild ?? Constants.expoConfig?.extra?.build
