import { Hono } from 'hono'
import * as v from 'valibot'
import { yearsBetween } from '../../src/core/calendar'
import { careCheckoutLinks } from '../data/care_checkouts'
import type { Member, Profile } from '../data/people'
import { bodyOf, RefusedCall, success } from '../replies'
import { accountRecord } from '../world/account_record'
import { addMember, memberOf, newMemberToken, ownerOf } from '../world/accounts'
import { careMemberOfProfile, isSubscriptionActive, openCyclesOf, paidBillOf } from '../world/care_members'
import { addProfile, familyOf, mainProfileOf } from '../world/profiles'
import { checkQuiz } from './care_quiz'
import { signIn } from './sign_in'

const person = {
  email: v.pipe(v.string(), v.toLowerCase(), v.email()),
  password: v.pipe(v.string(), v.minLength(6)),
  firstName: v.pipe(v.string(), v.nonEmpty()),
  birthDate: v.pipe(v.string(), v.isoDate()),
}
const consents = v.array(v.object({ key: v.string(), status: v.boolean() }))
const fromQuiz = v.object({
  quizLogKey: v.string(),
  info: v.object({ ...person, lastName: v.literal(''), gender: v.nullable(v.string()) }),
  consents,
})
const fromVoucher = v.object({ info: v.object({ ...person, lastName: v.pipe(v.string(), v.nonEmpty()) }), consents })

const MIN_AGE = 18

export const calls = new Hono()
  .post('/api/care/quiz/register-account', async (c) => {
    const { quizLogKey, info } = await bodyOf(c, fromQuiz)
    checkQuiz(quizLogKey)
    const member = register(info)
    mainProfileOf(member).isQuizDone = true
    return success(c, newAccount(member))
  })
  .post('/api/care/activation/register-account', async (c) => {
    const { info } = await bodyOf(c, fromVoucher)
    return success(c, newAccount(register({ ...info, gender: null })))
  })
  .get('/api/care/pre-subscription/register-data/:code', (c) => {
    const checkout = careCheckoutLinks[c.req.param('code').toUpperCase()]
    if (!checkout) throw new RefusedCall('CODE_NOT_FOUND', 'This link is not valid.')
    const careMember = careMemberOfProfile(checkout.profileId)
    if (careMember && paidBillOf(careMember)) throw new RefusedCall('CODE_USED', 'This link has already been used.')
    return success(c, { ...checkout, accountToken: newMemberToken(ownerOf(checkout)) })
  })
  .get('/api/care/members/profiles', (c) => success(c, familyOf(memberOf(c)).map(careProfileOf)))

/** Creates an account that needs no email verification, so that the customer can pay for Care immediately. */
function register({
  email,
  password,
  ...about
}: Pick<Member, 'email' | 'password'> & Pick<Profile, 'firstName' | 'lastName' | 'gender' | 'birthDate'>): Member {
  const member = addMember({ email, password, isEmailVerified: true })
  addProfile(member, { ...about, height: null, weight: null, phone: null, isMain: true })
  return member
}

function newAccount(member: Member) {
  return { ...signIn(member), profileId: mainProfileOf(member).profileId }
}

function careProfileOf(profile: Profile) {
  const { profileId, kitCode, firstName, lastName, shortName, profileImage, email, isPremium } = accountRecord(profile)
  const careMember = careMemberOfProfile(profileId)
  const bill = careMember && paidBillOf(careMember)
  const [cycle, ...laterCycles] = careMember ? openCyclesOf(careMember) : []
  const isAdult = ageOf(profile) >= MIN_AGE
  return {
    profileId,
    kitCode,
    firstName,
    lastName,
    shortName,
    profileImage,
    email,
    isPremium,
    careMemberId: careMember?.careMemberId ?? null,
    isConsultComplete: careMember?.isConsultComplete ?? null,
    currentPackage: bill ? careMember?.packageName : null,
    cycleNo: bill?.cycleNo ?? null,
    currentCycle: cycle?.period ?? null,
    remainCycle: bill ? laterCycles.length : null,
    cycleStartDate: cycle?.cycleStartDate ?? null,
    cycleEndDate: cycle?.cycleEndDate ?? null,
    isSubscriptionActive: careMember !== undefined && isSubscriptionActive(careMember),
    billingStartDate: bill?.startBillingDate ?? null,
    billingEndDate: bill?.endBillingDate ?? null,
    canPurchaseNewSubscription: isAdult,
    canPurchaseNewSubscriptionMessage: isAdult ? null : 'underage',
  }
}

function ageOf({ birthDate }: Profile): number {
  return yearsBetween({ day: birthDate }, { moment: Date.now(), clock: 'thai' })
}
