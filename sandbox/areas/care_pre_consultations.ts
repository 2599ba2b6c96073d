/*
 * Offers two fixed consultation packages, charges a card for one of them and tells whether a
 * profile has paid. The paid profiles are a list of IDs in the shared consultation state: a charge
 * adds to it, the status call reads it, and the exported change replaces it. The delay setting for
 * card payments is shared with the Care bills, so it affects both kinds of payment.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { localized, textIn } from '../data/localized'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { chargeCard } from '../world/card_tokens'
import { cardPayments } from '../world/care_billing'
import { consultations } from '../world/care_consultations'
import { change } from '../world/changes'
import { ownProfile } from '../world/profiles'
import { newId } from '../world/resettable_state'

const description = localized(
  '30 minutes with a doctor, by video\nAdvice on the supplements that suit you',
  'ปรึกษาแพทย์ผ่านวิดีโอ 30 นาที\nคำแนะนำเรื่องวิตามินที่เหมาะกับคุณ',
  '與醫生視像會面 30 分鐘\n了解適合你的營養補充品',
)

/** Prices are in satang (1/100 baht). */
const offers = [
  {
    packageKey: 'PRE_CONSULT',
    title: localized('Doctor consultation', 'ปรึกษาแพทย์', '醫生諮詢'),
    isVelmorDNAMember: false,
    price: 150_000,
    description,
  },
  {
    packageKey: 'PRE_CONSULT_DNA',
    title: localized(
      'Doctor consultation with your DNA results',
      'ปรึกษาแพทย์พร้อมผลตรวจ DNA',
      '醫生諮詢，連 DNA 結果解讀',
    ),
    isVelmorDNAMember: true,
    price: 99_000,
    description,
  },
]

/** Pre-consultations are paid calls with a doctor, for users who have not subscribed to Care yet. */
export const calls = new Hono()
  .get('/api/care/pre-consult/packages', (c) => {
    memberOf(c)
    const language = requestLanguage(c)
    return success(
      c,
      offers.map((offer) => ({ ...offer, title: textIn(language, offer.title) })),
    )
  })
  .get('/api/care/pre-consult/:profileId/payment-status', (c) => {
    const { profileId } = ownProfile(memberOf(c), Number(c.req.param('profileId')))
    return success(c, { status: consultations.paidProfileIds.includes(profileId) })
  })
  .post('/api/care/pre-consult/charge', async (c) => {
    const order = v.object({ profileId: v.number(), packageKey: v.string(), omiseCardToken: v.string() })
    const { profileId, packageKey, omiseCardToken } = await bodyOf(c, order)
    const member = memberOf(c)
    ownProfile(member, profileId)
    const offer = offers.find((candidate) => candidate.packageKey === packageKey)
    if (!offer) throw new RefusedCall('PACKAGE_NOT_FOUND')
    // Must come before chargeCard, so that a profile that has already paid is not charged again.
    if (consultations.paidProfileIds.includes(profileId)) throw new RefusedCall('ALREADY_PAID')
    const { failureMessage } = chargeCard(omiseCardToken)
    if (failureMessage) throw new RefusedCall('PAYMENT_FAILED')

    cardPayments.count += 1
    // A delayed payment is counted, but the profile does not become paid. The list is replaced and
    // not extended in place, so an array that was set by the paidConsultations change stays as it
    // was.
    if (!cardPayments.areDelayed) consultations.paidProfileIds = [...consultations.paidProfileIds, profileId]
    const id = newId()
    const now = new Date().toISOString()
    // The total comes from the offer and not from the request: PRE_CONSULT costs 150,000 satang,
    // which is 1,500 baht. The description is in English whatever the language of the request.
    return success(c, {
      id,
      referenceId: `VPC${id}`,
      memberProfileId: profileId,
      memberId: member.memberId,
      paymentType: 'CC',
      total: offer.price,
      requestId: `request-${id}`,
      description: offer.title.EN,
      status: cardPayments.areDelayed ? 'PENDING' : 'SUCCESS',
      updatedAt: now,
      createdAt: now,
      failureMessage: null,
    })
  })

export const changes = {
  paidConsultations: change(v.array(v.number()), (profileIds) => {
    // Replaces the whole list, so profiles that are not in it count as unpaid again, and an empty
    // array clears all payments.
    consultations.paidProfileIds = profileIds
  }),
}
