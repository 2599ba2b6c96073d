import { type Context, Hono } from 'hono'
import { siteOf } from '../build_settings'

/** Emails contain links to these pages. In the sandbox, the links open the app in the browser. */
export const calls = new Hono()
  .get('/verify-account/:code', openApp)
  .get('/reset-password/:token', openApp)
  .get('/care-register/:code', openApp)

function openApp(c: Context) {
  const { port, href, origin } = new URL(c.req.url)
  const flavor = origin === siteOf('care', Number(port)) ? 'app=care&' : ''
  return c.redirect(`http://localhost:${port}/?${flavor}link=${encodeURIComponent(href)}`)
}
