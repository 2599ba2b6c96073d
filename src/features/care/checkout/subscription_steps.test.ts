import { type CareMemberProfile, careMemberProfile } from '../../../api/care/registration'
import { readBody } from '../../../api/reply'
import { actionFor, canOpen, findPreselected, getDisableStatus, inOrderOfChoice } from './subscription_steps'

const somebodyNew = readBody(careMemberProfile)({ profileId: 1, canPurchaseNewSubscription: true })
const subscriber: CareMemberProfile = {
  ...somebodyNew,
  profileId: 2,
  currentPackage: 'silver',
  isSubscriptionActive: true,
  isConsultComplete: true,
  cycleNo: 3,
  remainCycle: 2,
}
const formerSubscriber: CareMemberProfile = { ...subscriber, profileId: 3, isSubscriptionActive: false, remainCycle: 0 }
const child: CareMemberProfile = { ...somebodyNew, profileId: 4, canPurchaseNewSubscription: false }

test.each<[string, CareMemberProfile, ReturnType<typeof getDisableStatus>]>([
  ['somebody new', somebodyNew, null],
  ['somebody whose months are over', formerSubscriber, null],
  ['a child', child, 'notAvailable'],
  ['somebody who has yet to talk to the doctor', { ...subscriber, isConsultComplete: false }, 'requiredConsultation'],
  ['somebody with months left', { ...formerSubscriber, remainCycle: 1 }, 'requiredRenewal'],
  ['somebody of whom nobody knows how many are left', { ...formerSubscriber, remainCycle: null }, 'requiredRenewal'],
  ['a subscriber', subscriber, 'alreadySubscribed'],
])('%s can subscribe, or the reason why not', (_, profile, reason) => {
  expect(getDisableStatus(profile)).toBe(reason)
})

test('whoever can subscribe comes first, and only such a person is chosen from the beginning', () => {
  const family = [child, subscriber, formerSubscriber, somebodyNew]
  const placesFor = (profileId: number | null) => {
    const chosen = findPreselected(family, profileId)
    return [chosen?.profileId, inOrderOfChoice(family, chosen).map((profile) => profile.profileId)]
  }
  expect(placesFor(1)).toEqual([1, [1, 3, 4, 2]])
  expect(placesFor(2)).toEqual([undefined, [3, 1, 4, 2]])
  expect(placesFor(null)).toEqual([undefined, [3, 1, 4, 2]])
})

test.each<[CareMemberProfile, Parameters<typeof actionFor>[1], ReturnType<typeof actionFor>]>([
  [somebodyNew, { carePackage: 'gold', cycle: 3 }, 'buy'],
  [formerSubscriber, { carePackage: 'gold', cycle: 3 }, 'buy'],
  [subscriber, { carePackage: 'standard', cycle: 3 }, 'downgrade'],
  [subscriber, { carePackage: 'silver', cycle: 3 }, 'upgradeNextBilling'],
  [subscriber, { carePackage: 'silver', cycle: 6 }, 'upgradeNextBilling'],
  [subscriber, { carePackage: 'gold', cycle: 3 }, 'upgradeNow'],
  [subscriber, { carePackage: 'gold', cycle: 6 }, 'upgradeNextBilling'],
  [{ ...subscriber, remainCycle: null }, { carePackage: 'gold', cycle: 3 }, 'upgradeNow'],
  [{ ...subscriber, remainCycle: 0 }, { carePackage: 'gold', cycle: 3 }, 'upgradeNextBilling'],
])('%#: from what somebody has follows what a purchase does', (profile, plan, action) => {
  expect(actionFor(profile, plan)).toBe(action)
})

test('nobody pays before it is known who gets what, and where', () => {
  const steps = ['selectProfile', 'shipping', 'payment'] as const
  const openFor = (...[selectedProfile, status]: [CareMemberProfile | null, 'pure' | 'valid' | 'invalid']) =>
    steps.filter((page) => canOpen(page, { selectedProfile, shippingAddress: { status } }))
  expect(openFor(null, 'valid')).toEqual(['selectProfile'])
  expect(openFor(somebodyNew, 'pure')).toEqual(['selectProfile', 'shipping'])
  expect(openFor(somebodyNew, 'invalid')).toEqual(['selectProfile', 'shipping'])
  expect(openFor(somebodyNew, 'valid')).toEqual(steps)
})
