import Constants from 'expo-constants'

/** What this build was made with, unchecked: an environment name and its variables. */
export const buildConfiguration: unknown = Constants.expoConfig?.extra?.build
