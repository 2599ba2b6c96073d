import { require } from 'tsx/cjs/api'

/** The operator's servers on this machine; they are written in TypeScript, as the app is. */
export const { startSandbox } = require('../../sandbox/server.ts', import.meta.url)
export const { buildSettings } = require('../../sandbox/build_settings.ts', import.meta.url)
