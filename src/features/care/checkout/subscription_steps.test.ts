import { type CareMemberProfile, careMemberProfile } from '../../../api/care/registration'
import { readBody } from '../../../api/reply'
import { actionFor, canOpen, findPreselected, getDisableStatus, sortForSelection } from './subscription_steps'

const newCustomer = readBody(careMemberProfile)({ profileId: 1, canPurchaseNewSubscription: true })
const subscriber: CareMemberProfile = {
  ...newCustomer,
  profileId: 2,
  currentPackage: 'silver',
  isSubscriptionActive: true,
  isConsultComplete: true,
  cycleNo: 3,
  remainCycle: 2,
}
const formerSubscriber: CareMemberProfile = { ...subscriber, profileId: 3, isSubscriptionActive: false, remainCycle: 0 }
const child: CareMemberProfile = { ...newCustomer, profileId: 4, canPurchaseNewSubscription: false }

test.each<[string, CareMemberProfile, ReturnType<typeof getDisableStatus>]>([
  ['a new customer', newCustomer, null],
  ['a former subscriber', formerSubscriber, null],
  ['a child', child, 'notAvailable'],
  ['a subscriber before the first consultation', { ...subscriber, isConsultComplete: false }, 'requiredConsultation'],
  ['a former subscriber with months left', { ...formerSubscriber, remainCycle: 1 }, 'requiredRenewal'],
  [
    'a former subscriber with an unknown number of months left',
    { ...formerSubscriber, remainCycle: null },
    'requiredRenewal',
  ],
  ['a subscriber', subscriber, null],
])('returns why %s cannot subscribe or change the plan, or null', (_, profile, reason) => {
  expect(getDisableStatus(profile, false)).toBe(reason)
  expect(getDisableStatus(profile, true)).toBe(profile === subscriber ? 'alreadySubscribed' : reason)
})

test('sorts profiles that can subscribe to the top, and preselects only those', () => {
  const family = [child, subscriber, formerSubscriber, newCustomer]
  const orderFor = (profileId: number | null) => {
    const chosen = findPreselected(family, profileId)
    return [chosen?.profileId, sortForSelection(family, chosen, true).map((profile) => profile.profileId)]
  }
  expect(orderFor(1)).toEqual([1, [1, 3, 4, 2]])
  expect(orderFor(2)).toEqual([undefined, [3, 1, 4, 2]])
  expect(orderFor(null)).toEqual([undefined, [3, 1, 4, 2]])
})

test.each<[CareMemberProfile, Parameters<typeof actionFor>[1], ReturnType<typeof actionFor>]>([
  [newCustomer, { carePackage: 'gold', cycle: 3 }, 'buy'],
  [formerSubscriber, { carePackage: 'gold', cycle: 3 }, 'buy'],
  [subscriber, { carePackage: 'standard', cycle: 3 }, 'downgrade'],
  [subscriber, { carePackage: 'silver', cycle: 3 }, 'upgradeNextBilling'],
  [subscriber, { carePackage: 'silver', cycle: 6 }, 'upgradeNextBilling'],
  [subscriber, { carePackage: 'gold', cycle: 3 }, 'upgradeNow'],
  [subscriber, { carePackage: 'gold', cycle: 6 }, 'upgradeNextBilling'],
  [{ ...subscriber, remainCycle: null }, { carePackage: 'gold', cycle: 3 }, 'upgradeNow'],
  [{ ...subscriber, remainCycle: 0 }, { carePackage: 'gold', cycle: 3 }, 'upgradeNextBilling'],
])('%#: derives the action from the current and the new plan', (profile, plan, action) => {
  expect(actionFor(profile, plan)).toBe(action)
})

test('opens the payment only with a selected profile and a valid address', () => {
  const steps = ['selectProfile', 'shipping', 'payment'] as const
  const openFor = (...[selectedProfile, status]: [CareMemberProfile | null, 'pure' | 'valid' | 'invalid']) =>
    steps.filter((page) => canOpen(page, { selectedProfile, shippingAddress: { status } }))
  expect(openFor(null, 'valid')).toEqual(['selectProfile'])
  expect(openFor(newCustomer, 'pure')).toEqual(['selectProfile', 'shipping'])
  expect(openFor(newCustomer, 'invalid')).toEqual(['selectProfile', 'shipping'])
  expect(openFor(newCustomer, 'valid')).toEqual(steps)
})
