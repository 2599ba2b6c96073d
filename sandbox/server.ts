import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { getRequestListener, type HttpBindings } from '@hono/node-server'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import type { AppName } from '../src/session/build_settings'
import { appHost } from './app_host'
import * as areas from './areas'
import { Controls } from './controls'
import { bank } from './pages/bank'
import { fontFiles } from './pages/brand_font'
import { foreignHost } from './pages/foreign_host'
import { answerError } from './replies'
import { WebViewBridge } from './web_view_bridge'

interface SandboxOptions {
  /** Defaults to a free port. */
  readonly port?: number
  /** Folder of the exported web app. */
  readonly webBuild?: string
  /** Default flavor of the app. */
  readonly app?: AppName
}

export interface Sandbox {
  /** Base URL of the simulated backend. */
  readonly url: string
  readonly port: number
  readonly controls: Controls
  close(): Promise<void>
}

/**
 * Serves these websites on one port:
 * - 127.0.0.1 and care.localhost: the company's server
 * - localhost: the app
 * - bank.localhost: a bank
 * - foreign.localhost: a website of another company
 * - document.localhost: HTML texts from the app, such as posts, which `WebViewBridge` serves
 */
export async function startSandbox({ port = 0, webBuild, app = 'dna' }: SandboxOptions = {}): Promise<Sandbox> {
  const controls = new Controls()
  const companyServer = createCompanyServer(controls)
  const otherHosts: Readonly<Record<string, Hono | undefined>> = {
    localhost: webBuild === undefined ? undefined : appHost(webBuild, app),
    'foreign.localhost': foreignHost,
    'bank.localhost': bank,
    'document.localhost': new Hono(),
  }
  const bridge = new WebViewBridge()
  const answer = (request: Request, env: object) =>
    bridge.answer(request, (forwarded) =>
      (otherHosts[new URL(forwarded.url).hostname] ?? companyServer).fetch(forwarded, env),
    )
  const server = createServer(getRequestListener(answer, { overrideGlobalObjects: false }))
  // By default, Node closes idle connections after five seconds. On a busy machine, the next request can then fail.
  server.keepAliveTimeout = 600_000
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, '127.0.0.1', resolve)
  })
  const address = server.address() as AddressInfo
  return {
    url: `http://127.0.0.1:${address.port}`,
    port: address.port,
    controls,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve())
        server.closeAllConnections()
      }),
  }
}

function createCompanyServer(controls: Controls) {
  const servers = new Hono<{ Bindings: HttpBindings }>()
  servers.onError(answerError)
  const isApp = (origin: string) => /^http:\/\/localhost(:\d+)?$/.test(origin)
  servers.use(cors({ origin: (origin) => (isApp(origin) ? origin : null), maxAge: 600 }))
  servers.route('/', controls.routes)
  servers.use(controls.intercept)
  for (const { calls } of Object.values(areas)) servers.route('/', calls)
  servers.route('/', fontFiles)
  // `drawnFiles` must come last, because it responds to all image paths. It is loaded with the first image, because it
  // would slow down the start of all unit tests. Node's `import()` can't load TypeScript files, so this uses `require`.
  servers.get('*', (c) => {
    const { drawnFiles }: typeof import('./drawings/drawn_files') = require('./drawings/drawn_files')
    return drawnFiles.fetch(c.req.raw)
  })
  return servers
}
