import Constants from 'expo-constants'

/** The settings from `app.config.ts`, not validated yet. */
export const buildConfiguration: unknown = Constants.expoConfig?.extra?.build
