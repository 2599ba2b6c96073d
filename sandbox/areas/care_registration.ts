import { Hono } from 'hono'
import * as v from 'valibot'
import { careMemberOfProfile, isSubscriptionActive, openCyclesOf, paidBillOf } from '../care_members'
import { careCheckoutLinks } from '../data/people'
import { type Area, bodyOf, memberOf, Refusal, success } from '../replies'
import type { Member, Profile, World } from '../world'
import { checkQuiz } from './care_quiz'
import { accountOf, addMember, addProfile, mainProfileOf } from './profiles'
import { newMemberToken, signIn } from './sign_in'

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

/** Care is for grown-ups. */
const MIN_AGE = 18

/** The ways into Care: new accounts, checkouts that were prepared for somebody, and who of a family can subscribe. */
export const careRegistrationArea: Area = (world) =>
  new Hono()
    .post('/api/care/quiz/register-account', async (c) => {
      const { quizLogKey, info } = await bodyOf(c, fromQuiz)
      checkQuiz(world, quizLogKey)
      const member = register(world, info)
      mainProfileOf(world, member).isQuizDone = true
      return success(c, newAccount(world, member))
    })
    .post('/api/care/activation/register-account', async (c) => {
      const { info } = await bodyOf(c, fromVoucher)
      return success(c, newAccount(world, register(world, { ...info, gender: null })))
    })
    .get('/api/care/pre-subscription/register-data/:code', (c) => {
      const checkout = careCheckoutLinks[c.req.param('code').toUpperCase()]
      const member = world.members.find(({ memberId }) => memberId === checkout?.memberId)
      if (!checkout || !member) throw new Refusal('CODE_NOT_FOUND', 'This link is not valid.')
      const careMember = careMemberOfProfile(world, checkout.profileId)
      if (careMember && paidBillOf(careMember)) throw new Refusal('CODE_USED', 'This link has already been used.')
      return success(c, { ...checkout, accountToken: newMemberToken(world, member) })
    })
    .get('/api/care/members/profiles', (c) => {
      const { memberId } = memberOf(world, c)
      const family = world.profiles.filter((profile) => profile.memberId === memberId)
      return success(
        c,
        family.map((profile) => careProfileOf(world, profile)),
      )
    })

/** The address counts as confirmed: whoever comes this way goes on at once. */
function register(
  world: World,
  {
    email,
    password,
    ...about
  }: Pick<Member, 'email' | 'password'> & Pick<Profile, 'firstName' | 'lastName' | 'gender' | 'birthDate'>,
): Member {
  const member = addMember(world, { email, password, isEmailVerified: true })
  addProfile(world, member, { ...about, height: null, weight: null, phone: null, isMain: true })
  return member
}

function newAccount(world: World, member: Member) {
  return { ...signIn(world, member), profileId: mainProfileOf(world, member).profileId }
}

function careProfileOf(world: World, profile: Profile) {
  const { profileId, kitCode, firstName, lastName, shortName, profileImage, email, isPremium } = accountOf(
    world,
    profile,
  )
  const careMember = careMemberOfProfile(world, profileId)
  const bill = careMember && paidBillOf(careMember)
  const [cycle, ...laterCycles] = careMember ? openCyclesOf(careMember) : []
  const isGrownUp = ageOf(profile) >= MIN_AGE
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
    canPurchaseNewSubscription: isGrownUp,
    canPurchaseNewSubscriptionMessage: isGrownUp ? null : `Care is for people aged ${MIN_AGE} and over.`,
  }
}

function ageOf({ birthDate }: Profile): number {
  return new Date(Date.now() - Date.parse(birthDate)).getUTCFullYear() - 1970
}
