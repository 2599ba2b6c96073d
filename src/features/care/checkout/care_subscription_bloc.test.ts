import { stateAfter, until, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { userRepository } from '../../../session/user_repository'
import { PhoneInput } from '../../../ui/inputs/inputs'
import { addressFromForm } from '../../../ui/inputs/shipping_address_form'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import {
  CareShippingAddressChanged,
  CareSubscriptionBloc,
  CareSubscriptionGoPage,
  CareSubscriptionPageLoaded,
  type CareSubscriptionState,
  ProfileSelected,
} from './care_subscription_bloc'
import type { SubscriptionPage } from './subscription_steps'

const sandbox = useSandbox({ app: 'care' })

const napat = 2001
const ploypailin = 2002
const tawan = 2003
const mali = 2004

let bloc: CareSubscriptionBloc
afterEach(() => bloc.close())

const isLoaded = ({ status }: CareSubscriptionState) => status === 'success' || status === 'failure'
const isAddressLoaded = ({ addressStatus, placesStatus }: CareSubscriptionState) =>
  [addressStatus, placesStatus].every((status) => status === 'success' || status === 'failure')

async function open(order: Partial<CareSubscriptionPageArguments> = {}) {
  const { data: packages } = await new CareRepository().getCarePackagesPublic()
  const selectedPackage = packages.find(({ name }) => name === 'silver')
  if (!selectedPackage) throw new Error('The package is missing')
  bloc = new CareSubscriptionBloc({ selectedPackage, selectedCycle: 3, ...order })
  return stateAfter(bloc, new CareSubscriptionPageLoaded(), isLoaded)
}

const findProfile = (profileId: number) => {
  const profile = bloc.state.profiles.find((candidate) => candidate.profileId === profileId)
  if (!profile) throw new Error('The profile is missing')
  return profile
}
const choose = (profileId: number) =>
  stateAfter(bloc, new ProfileSelected({ profile: findProfile(profileId) }), isAddressLoaded)

function go(page: SubscriptionPage): SubscriptionPage {
  bloc.add(new CareSubscriptionGoPage({ page }))
  return bloc.state.page
}

/** Orders a package for `mali`, so that the server saves her shipping address. */
const orderForMali = (address = shippingAddress) =>
  new CareSubscriptionRepository().register({
    memberId: 1001,
    profileId: mali,
    firstName: 'มาลี',
    lastName: 'ศรีสุวรรณ',
    email: 'member@velmor.example',
    shippingAddress: address,
    carePackage: 'silver',
    cycle: 1,
    couponCode: null,
    paymentType: 'qrCode',
    totalAmount: 2290,
  })

// This test must run first, because the app caches the list of places.
test('loads the places before the payment opens, and keeps unknown names of a saved address', async () => {
  await signInAs('member@velmor.example')
  await orderForMali({ ...shippingAddress, province: 'Siam' })
  const release = sandbox.hold('/cdn/member/dist/json/address.json')
  await open()
  await stateAfter(
    bloc,
    new ProfileSelected({ profile: findProfile(mali) }),
    ({ addressStatus }) => addressStatus === 'success',
  )
  go('shipping')
  expect(go('payment')).toBe('shipping')
  release()
  await until(() => bloc.state.addressInfo !== null)
  expect(go('payment')).toBe('payment')
  expect(bloc.state.shippingAddress).toMatchObject({ province: { value: 'Siam' }, provinceId: null })
})

test('preselects the current profile, and ignores profiles that cannot subscribe', async () => {
  await signInAs('member@velmor.example')
  const { profiles, selectedProfile, page } = await open()
  expect(profiles.map(({ profileId }) => profileId)).toEqual([napat, ploypailin, mali, tawan])
  expect([selectedProfile?.profileId, page]).toEqual([napat, 'selectProfile'])
  bloc.add(new ProfileSelected({ profile: findProfile(tawan) }))
  expect(bloc.state.selectedProfile?.profileId).toBe(napat)
})

test('starts with the address if the only profile has no subscription', async () => {
  await signInAs('nokit@velmor.example')
  expect(await open()).toMatchObject({ page: 'shipping', firstPage: 'selectProfile' })
})

test('resets the address when another profile is selected, even if the previous address arrives late', async () => {
  await signInAs('member@velmor.example')
  await orderForMali()
  await open()
  await choose(mali)
  go('shipping')
  expect(go('payment')).toBe('payment')
  expect(addressFromForm(bloc.state.shippingAddress)).toEqual(shippingAddress)

  go('selectProfile')
  await choose(ploypailin)
  expect(go('payment')).toBe('selectProfile')
  expect(go('shipping')).toBe('shipping')
  expect(bloc.state.shippingAddress).toMatchObject({ status: 'pure', address: { value: '' }, provinceId: null })

  const release = sandbox.hold('/api/care/subscriptions')
  bloc.add(new ProfileSelected({ profile: findProfile(mali) }))
  await choose(napat)
  release()
  await untilIdle()
  expect(bloc.state.shippingAddress.address.value).toBe('')
})

test('opens the payment only if the edited address is complete', async () => {
  await signInAs('member@velmor.example')
  await orderForMali()
  await open({ selectedProfileId: mali, address: shippingAddress })
  await choose(napat)
  expect(bloc.state.shippingAddress.address.value).toBe('')
  await choose(mali)
  go('shipping')
  const edit = (phone: string) =>
    bloc.add(
      new CareShippingAddressChanged({ form: { ...bloc.state.shippingAddress, phone: PhoneInput.dirty(phone) } }),
    )
  edit('')
  expect(go('payment')).toBe('shipping')
  expect(bloc.state.shippingAddress.status).toBe('invalid')
  edit('0811111111')
  expect(go('payment')).toBe('payment')
  go('shipping')
  edit('')
  go('selectProfile')
  expect(go('payment')).toBe('selectProfile')
})

describe('a checkout from a link', () => {
  const link = { selectedProfileId: mali, forceCheckout: true }

  test.each<[string, Partial<CareSubscriptionPageArguments>, Partial<CareSubscriptionState>]>([
    [
      'starts with the payment if the address is complete',
      { address: shippingAddress },
      { page: 'payment', firstPage: 'payment' },
    ],
    ['starts with the address if it is missing', { address: null }, { page: 'shipping', firstPage: 'shipping' }],
    [
      'starts with the address if it is incomplete',
      { address: { ...shippingAddress, phone: null } },
      { page: 'shipping' },
    ],
    [
      'starts with the profiles if the selected profile cannot subscribe',
      { selectedProfileId: tawan },
      { page: 'selectProfile', selectedProfile: null },
    ],
  ])('%s', async (_, order, expected) => {
    await signInAs('member@velmor.example')
    expect(await open({ ...link, ...order })).toMatchObject(expected)
  })
})

test('opens an empty address form if the server cannot return the saved address', async () => {
  await signInAs('member@velmor.example')
  await orderForMali()
  await open()
  sandbox.addFaults({ path: '/api/care/subscriptions', status: 500 })
  expect(await choose(mali)).toMatchObject({ addressStatus: 'success', shippingAddress: { address: { value: '' } } })
})

test('can reload the profiles after a failure', async () => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/care/members/profiles', drop: true, times: 1 })
  expect(await open()).toMatchObject({ status: 'failure' })
  await stateAfter(bloc, new CareSubscriptionPageLoaded(), isLoaded)
  expect(bloc.state.selectedProfile?.profileId).toBe(userRepository.profileId)
})

test('rejects a number of months that is not for sale, except with a voucher', async () => {
  await signInAs('member@velmor.example')
  expect(await open({ selectedCycle: 2 })).toMatchObject({ status: 'failure' })
  expect(await open({ selectedCycle: 2, activationCode: 'JDTH2STDVLMR2025' })).toMatchObject({ status: 'success' })
})
