import type { CrashReporter } from './crash_reporter'
import { phone } from './phone'

export const crashReporter: CrashReporter = {
  recordError: (error, reason) => {
    phone.crashReports.push({ error: String(error), stackTrace: error.stack ?? '', reason })
  },
  switchCollection: async () => {},
}
