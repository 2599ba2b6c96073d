import { Hono } from 'hono'
import { type Area, callerOf, success } from '../replies'

/** What the app asks before it knows its user, and its switches. */
export const appArea: Area = (world) =>
  new Hono()
    .get('/status/', (c) => c.json({ status: world.serverStatus }))
    .post('/api/users/features', (c) => {
      callerOf(world, c)
      return success(
        c,
        Object.entries(world.features).map(([featureName, isEnabled]) => ({ featureName, platform: 'app', isEnabled })),
      )
    })
