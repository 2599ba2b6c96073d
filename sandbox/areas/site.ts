import { type Context, Hono } from 'hono'
import { siteOf } from '../build_settings'

/** Links in emails. On a phone they open the app directly; in the browser they redirect to it. */
export const calls = new Hono()
  .get('/verify-account/:code', openApp)
  .get('/reset-password/:token', openApp)
  .get('/care-register/:code', openApp)

function openApp(c: Context) {
  const { port, href, origin } = new URL(c.req.url)
  const flavour = origin === siteOf('care', Number(port)) ? 'app=care&' : ''
  return c.redirect(`http://localhost:${port}/?${flavour}link=${encodeURIComponent(href)}`)
}
