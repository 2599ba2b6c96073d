import { type Context, Hono } from 'hono'

/** Pages of the member site. Whoever opens a mailed link in the browser gets the app, as on a phone. */
export const calls = new Hono()
  .get('/verify-account/:code', openApp)
  .get('/reset-password/:token', openApp)
  .get('/care-register/:code', openApp)

function openApp(c: Context) {
  const { port, href } = new URL(c.req.url)
  return c.redirect(`http://localhost:${port}/?link=${encodeURIComponent(href)}`)
}
