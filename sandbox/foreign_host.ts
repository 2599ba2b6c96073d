import { Hono } from 'hono'

/** A site that has nothing to do with the operator. */
export const foreignHost = new Hono().get('*', (c) =>
  c.html(`<!doctype html>
<meta name="viewport" content="width=device-width">
<title>Somebody else’s page</title>
<body style="font-family: sans-serif; padding: 24px">
  <h1>Somebody else’s page</h1>
  <p>You have left Velmor for <code>${encodeURI(c.req.path)}</code>.</p>
</body>`),
)
