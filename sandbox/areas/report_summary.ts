import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { consentDetails, summaryRequestedText } from '../data/consents'
import { textIn } from '../data/localized'
import { productWith } from '../data/reports'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { kitWith } from '../world/kits'
import { familyOf, mainProfileOf, ownProfile } from '../world/profiles'
import { consentsOf } from '../world/report_consents'

const request = v.strictObject({ kitCode: v.string(), language: v.picklist(['en', 'th']) })

/** Members can request an email with a PDF summary of their reports. The sandbox sends no email. */
export const calls = new Hono()
  .get('/api/report/consentStatuses', (c) => {
    const language = requestLanguage(c)
    const consents = consentsOf(selectedKitCode(c))
    return success(c, {
      consentStatuses: consents.flatMap(({ key, isGiven }) => {
        const product = productWith(key)
        return product ? { productName: textIn(language, product.name), productKey: key, consentStatus: isGiven } : []
      }),
      details: textIn(language, consentDetails),
      reportSummaryContent: textIn(language, summaryRequestedText),
    })
  })
  .post('/api/users/request-summary-pdf', async (c) => {
    const { kitCode } = await bodyOf(c, request)
    const isOwn = familyOf(memberOf(c)).some((profile) => profile.kitCode === kitCode)
    if (!isOwn || kitWith(kitCode)?.status !== 'READY') throw new RefusedCall('KIT_NOT_READY')
    if (consentsOf(kitCode).some(({ isGiven }) => !isGiven)) throw new RefusedCall('CONSENT_MISSING')
    return success(c)
  })

function selectedKitCode(c: Context): string {
  const member = memberOf(c)
  const profileId = c.req.header('profile-id')
  return (profileId ? ownProfile(member, Number(profileId)) : mainProfileOf(member)).kitCode ?? ''
}
