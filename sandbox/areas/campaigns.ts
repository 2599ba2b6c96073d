/*
 * Serves campaign banners and the web page of the family week. Banner addresses are built from the
 * origin of the request, so they match whatever host and port the app used.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { campaigns } from '../data/campaigns'
import { textPage } from '../pages/web_page'
import { bodyOf, requestLanguage, success } from '../replies'
import { callerOf } from '../world/accounts'

const forProfile = v.object({ profileId: v.nullable(v.number()) })

export const calls = new Hono()
  .post('/api/campaign/app-banner', async (c) => {
    callerOf(c)
    await bodyOf(c, forProfile)
    // This call returns a single banner, while the shop's call below returns a list with one
    // banner per campaign.
    return success(c, campaigns.familyWeek.banner(new URL(c.req.url).origin, 'banners'))
  })
  .post('/marketplace/campaign/app-banner', async (c) => {
    callerOf(c)
    await bodyOf(c, forProfile)
    const banners = Object.values(campaigns).map(({ banner }) => banner(new URL(c.req.url).origin, 'shop-banners'))
    return success(c, banners)
  })
  .get('/campaigns/12/family-week', (c) =>
    textPage(c, requestLanguage(c), campaigns.familyWeek.page[requestLanguage(c)]),
  )
