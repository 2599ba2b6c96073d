import { readFile } from 'node:fs/promises'
import { serveStatic } from '@hono/node-server/serve-static'
import { type Context, Hono } from 'hono'
import { compress } from 'hono/compress'
import type { AppName } from '../src/session/build_settings'
import { buildSettings } from './build_settings'
import { phoneFrameScript } from './pages/phone_frame'

/**
 * Serves the exported web app. The URL can contain these parameters:
 * - "?app=care" or "?app=dna" selects the flavor.
 * - "?pace=0" removes all delays that the app makes with `wait`.
 */
export function appHost(folder: string, app: AppName): Hono {
  const page = async (c: Context) => {
    const requestedApp = c.req.query('app')
    const flavor = requestedApp === 'dna' || requestedApp === 'care' ? requestedApp : app
    const settings = buildSettings(Number(new URL(c.req.url).port), flavor, Number(c.req.query('pace') ?? 1))
    const html = await readFile(`${folder}/index.html`, 'utf8')
    const script = `<script>window.velmorBuild = ${JSON.stringify(settings)}</script>${phoneFrameScript(flavor)}`
    return c.html(
      html.replace('<head>', () => `<head>${script}`),
      200,
      { 'cache-control': 'no-cache' },
    )
  }
  const files = serveStatic({
    root: folder,
    // Files with a hash in their name never change, so browsers can keep them in the cache.
    onFound: (path, c) => {
      c.header('cache-control', /[-.][0-9a-f]{32}\./.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache')
    },
  })
  return new Hono()
    .use(compress())
    .get('/', page)
    .get('/index.html', page)
    .use(files)
    .get('*', (c) => (/\.\w+$/.test(c.req.path) ? c.notFound() : page(c)))
}
