import { getCrashlytics, recordError, setCrashlyticsCollectionEnabled } from '@react-native-firebase/crashlytics'

export interface CrashReporter {
  recordError(error: Error, reason?: string): void
  switchCollection(on: boolean): Promise<void>
}

export const crashReporter: CrashReporter = {
  recordError: (error, reason) => recordError(getCrashlytics(), error, reason),
  switchCollection: async (on) => {
    await setCrashlyticsCollectionEnabled(getCrashlytics(), on)
  },
}
