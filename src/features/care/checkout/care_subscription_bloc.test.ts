import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/for_tests'
import { shippingAddress, signInAs } from '../../../../sandbox/visitors'
import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { userRepository } from '../../../session/user_repository'
import { PhoneInput } from '../../../ui/inputs/inputs'
import { addressOfForm } from '../../../ui/inputs/shipping_address_form'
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
const isAddressLoaded = ({ addressStatus }: CareSubscriptionState) =>
  addressStatus === 'success' || addressStatus === 'failure'

async function open(order: Partial<CareSubscriptionPageArguments> = {}) {
  const { data: packages } = await new CareRepository().getCarePackagesPublic()
  const selectedPackage = packages.find(({ name }) => name === 'silver')
  if (!selectedPackage) throw new Error('there is no such package')
  bloc = new CareSubscriptionBloc({ selectedPackage, selectedCycle: 3, ...order }, 'en')
  return stateAfter(bloc, new CareSubscriptionPageLoaded(), isLoaded)
}

const personWith = (profileId: number) => {
  const profile = bloc.state.profiles.find((one) => one.profileId === profileId)
  if (!profile) throw new Error('there is no such person')
  return profile
}
const choose = (profileId: number) =>
  stateAfter(bloc, new ProfileSelected({ profile: personWith(profileId) }), isAddressLoaded)

function go(page: SubscriptionPage): SubscriptionPage {
  bloc.add(new CareSubscriptionGoPage({ page }))
  return bloc.state.page
}

/** She has ordered before, but not paid. */
const orderForMali = () =>
  new CareSubscriptionRepository().register({
    memberId: 1001,
    profileId: mali,
    firstName: 'มาลี',
    lastName: 'ศรีสุวรรณ',
    email: 'member@velmor.example',
    shippingAddress,
    carePackage: 'silver',
    cycle: 1,
    couponCode: null,
    paymentType: 'qrCode',
    totalAmount: 2290,
  })

test('the checkout begins with whoever uses the app, and leaves out who can’t subscribe', async () => {
  await signInAs('member@velmor.example')
  const { profiles, selectedProfile, page } = await open()
  expect(profiles.map(({ profileId }) => profileId)).toEqual([napat, ploypailin, mali, tawan])
  expect([selectedProfile?.profileId, page]).toEqual([napat, 'selectProfile'])
  bloc.add(new ProfileSelected({ profile: personWith(tawan) }))
  expect(bloc.state.selectedProfile?.profileId).toBe(napat)
})

test('somebody alone, who has never subscribed, goes on to the address at once', async () => {
  await signInAs('nokit@velmor.example')
  expect(await open()).toMatchObject({ page: 'shipping', firstPage: 'selectProfile' })
})

test('somebody else gets nothing of the former address, also when that comes late', async () => {
  await signInAs('member@velmor.example')
  await orderForMali()
  await open()
  await choose(mali)
  go('shipping')
  expect(go('payment')).toBe('payment')
  expect(addressOfForm(bloc.state.shippingAddress)).toEqual(shippingAddress)

  go('selectProfile')
  await choose(ploypailin)
  expect(go('payment')).toBe('selectProfile')
  expect(go('shipping')).toBe('shipping')
  expect(bloc.state.shippingAddress).toMatchObject({ status: 'pure', address: { value: '' }, provinceId: null })

  const release = sandbox.hold('/api/care/subscriptions')
  bloc.add(new ProfileSelected({ profile: personWith(mali) }))
  await choose(napat)
  release()
  await untilIdle()
  expect(bloc.state.shippingAddress.address.value).toBe('')
})

test('an address that was edited counts as it stands, and one with a gap keeps the payment closed', async () => {
  await signInAs('member@velmor.example')
  await orderForMali()
  await open({ selectedProfileId: mali })
  await choose(napat)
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

describe('a checkout that the operator has prepared', () => {
  const prepared = { selectedProfileId: mali, forceCheckout: true }

  test.each<[string, Partial<CareSubscriptionPageArguments>, Partial<CareSubscriptionState>]>([
    ['with its address', { address: shippingAddress }, { page: 'payment', firstPage: 'payment' }],
    ['without an address', { address: null }, { page: 'shipping', firstPage: 'shipping' }],
    ['with half an address', { address: { ...shippingAddress, phone: null } }, { page: 'shipping' }],
    ['for a child', { selectedProfileId: tawan }, { page: 'selectProfile', selectedProfile: null }],
  ])('%s', async (_, order, expected) => {
    await signInAs('member@velmor.example')
    expect(await open({ ...prepared, ...order })).toMatchObject(expected)
  })
})

test('what did not load can be loaded again', async () => {
  await signInAs('member@velmor.example')
  sandbox.faults({ path: '/api/care/members/profiles', drop: true, times: 1 })
  expect(await open()).toMatchObject({ status: 'failure' })
  await stateAfter(bloc, new CareSubscriptionPageLoaded(), isLoaded)
  expect(bloc.state.selectedProfile?.profileId).toBe(userRepository.profileId)
})

test('only a voucher is good for months that are not on offer', async () => {
  await signInAs('member@velmor.example')
  expect(await open({ selectedCycle: 2 })).toMatchObject({ status: 'failure' })
  expect(await open({ selectedCycle: 2, activationCode: 'JDTH2STDVLMR2025' })).toMatchObject({ status: 'success' })
})
