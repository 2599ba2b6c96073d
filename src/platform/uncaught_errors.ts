type ErrorListener = (error: unknown) => void

interface DeviceGlobals {
  readonly ErrorUtils?: {
    getGlobalHandler(): (error: unknown, isFatal?: boolean) => void
    setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void
  }
  readonly HermesInternal?: {
    enablePromiseRejectionTracker?(options: {
      allRejections: boolean
      onUnhandled(id: number, error: unknown): void
    }): void
  }
}

export function onUncaughtError(listener: ErrorListener): void {
  const { ErrorUtils, HermesInternal } = globalThis as DeviceGlobals
  const defaultHandler = ErrorUtils?.getGlobalHandler()
  ErrorUtils?.setGlobalHandler((error, isFatal) => {
    listener(error)
    defaultHandler?.(error, isFatal)
  })
  HermesInternal?.enablePromiseRejectionTracker?.({ allRejections: true, onUnhandled: (_, error) => listener(error) })
}
