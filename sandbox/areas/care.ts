/*
 * Serves the explanation of Care, its packages and a summary of DNA reports. The first two are the
 * same for all members apart from the language, while the summary depends on the kit and the
 * premium status of the requested profile.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { careExplanation } from '../data/care_explanation'
import { packagesIn } from '../data/care_packages'
import { dnaSummary, premiumReports } from '../data/dna_summary'
import { textIn } from '../data/localized'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { accountRecord } from '../world/account_record'
import { callerOf, memberOf } from '../world/accounts'
import { ownProfile } from '../world/profiles'

export const calls = new Hono()
  .get('/api/care/explanation', (c) => success(c, careExplanation))
  .get('/api/care/packages', (c) => success(c, packagesIn(requestLanguage(c))))
  .post('/api/care/packages', async (c) => {
    // The reply is the same list as for the GET call, and the profile ID does not change it.
    callerOf(c)
    await bodyOf(c, v.object({ profileId: v.nullable(v.number()) }))
    return success(c, packagesIn(requestLanguage(c)))
  })
  .post('/api/care/members/dna-summary', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
    const { kitStatus, isPremium } = accountRecord(ownProfile(memberOf(c), profileId))
    // Without a finished kit there are no results to summarize, so the call is refused.
    if (kitStatus !== 'READY') throw new RefusedCall('KIT_NOT_READY', 'Kit not ready')
    // Reports that need premium stay in the list with `canAccess` false. The `key` is taken out
    // for this check and is not sent.
    return success(
      c,
      dnaSummary.map(({ key, name, ...report }) => ({
        ...report,
        name: textIn(requestLanguage(c), name),
        canAccess: isPremium || !premiumReports.includes(key),
      })),
    )
  })
