interface ConsoleLog {
  debug(message: string): void
  info(message: string): void
  warning(message: string): void
  error(message: string, stackTrace?: string): void
}

let isOn = (globalThis as { __DEV__?: boolean }).__DEV__ ?? false

export function switchConsoleLog(on: boolean): void {
  isOn = on
}

export function initLogger(name: string): ConsoleLog {
  const print = (method: 'debug' | 'info' | 'warn' | 'error', level: string, message: string, stackTrace?: string) => {
    if (!isOn) return
    console[method](`[${name}] [${level}] ${message}${stackTrace ? `\n${'_'.repeat(40)}\n${stackTrace}` : ''}`)
  }
  return {
    debug: (message) => print('debug', 'DEBUG', message),
    info: (message) => print('info', 'INFO', message),
    warning: (message) => print('warn', 'WARNING', message),
    error: (message, stackTrace) => print('error', 'ERROR', message, stackTrace),
  }
}
