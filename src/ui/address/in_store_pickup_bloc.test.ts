import { testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../sandbox/test_users'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { Email, Fullname, PhoneInput } from '../inputs/inputs'
import {
  InStorePickupBloc,
  InStorePickupFormChanged,
  InStorePickupFormSaved,
  type InStorePickupState,
  PickupAddressesFetched,
  SelectedPickupAddress,
} from './in_store_pickup_bloc'

const sandbox = useSandbox()

test.each([
  ['member', () => signInAs('member@velmor.example'), 2001],
  ['guest', continueAsGuest, 0],
])('a %s can save a pickup after choosing a branch and entering a contact', async (_, start, profileId) => {
  await start()
  const bloc = new InStorePickupBloc()
  const isLoaded = ({ pageStatus }: InStorePickupState) => pageStatus === 'success'
  const { pickupAddresses } = await stateAfter(bloc, new PickupAddressesFetched(), isLoaded)
  const [branch] = pickupAddresses
  bloc.add(new SelectedPickupAddress({ pickupAddressId: branch?.pickupAddressId ?? null }))
  bloc.add(new InStorePickupFormChanged({ form: { fullname: Fullname.dirty('Anna'), phone: PhoneInput.dirty('08') } }))
  bloc.add(new InStorePickupFormSaved())
  await untilIdle()
  expect(bloc.state.status).toBe('invalid')
  const call = '/api/marketplace/shipping/createPickupAddress'
  expect(sandbox.requests(call)).toEqual([])

  bloc.add(new InStorePickupFormChanged({ form: { email: Email.dirty('anna@velmor.example') } }))
  const isSaved = ({ status }: InStorePickupState) => status === 'submissionSuccess'
  const { selectedPickupAddress } = await stateAfter(bloc, new InStorePickupFormSaved(), isSaved)
  expect(selectedPickupAddress).toMatchObject({ id: expect.any(Number), fullName: 'Anna' })
  expect(selectedPickupAddress?.address).toContain(branch?.addressName?.th)
  expect(sandbox.requests(call).at(-1)?.body).toMatchObject({ profileId, fullname: 'Anna' })
})

const signIn = () => signInAs('member@velmor.example')

async function savePickup(name: string, taps = 1): Promise<InStorePickupState> {
  const contact = { fullName: name, email: 'anna@velmor.example', phoneNumber: '0812345678' }
  const bloc = new InStorePickupBloc(contact)
  await stateAfter(bloc, new PickupAddressesFetched(), ({ pageStatus }) => pageStatus === 'success')
  bloc.add(new SelectedPickupAddress({ pickupAddressId: 61 }))
  for (let tap = 1; tap < taps; tap += 1) bloc.add(new InStorePickupFormSaved())
  return stateAfter(bloc, new InStorePickupFormSaved(), ({ status }) => /Success|Failure/.test(status))
}

testSingleRequest('a pickup contact', sandbox, {
  isHarmless: true,
  call: '/api/marketplace/shipping/createPickupAddress',
  lookup: '/api/marketplace/shipping/getShippingAddress',
  start: signIn,
  count: async () => (await new MarketplaceRepository().getPickupContacts()).data.length,
  send: async (taps) => {
    const { status, errorMessage } = await savePickup('Anna', taps)
    return status === 'submissionSuccess' ? 'done' : errorMessage === null ? 'unclear' : 'refused'
  },
})

test.each([
  ['selects its branch', 'สาขาสยาม, ชั้น 4', true],
  ['selects a branch whose name contains a comma', 'สาขาสีลม, อาคาร A, ชั้น 2', true],
  ['selects no branch if the old one has closed', 'สาขาเก่า, ชั้น 4', false],
])('changing an existing pickup %s', async (_, branch, isSelected) => {
  await signIn()
  const contact = { fullName: 'Anna', email: 'anna@velmor.example', phoneNumber: '0812345678' }
  const branches = ['Velmor สาขาสยาม', 'Velmor สาขาสีลม, อาคาร A'].map((TH, index) => ({
    pickupAddressId: index + 1,
    addressName: { TH },
  }))
  const path = '/api/marketplace/shipping/getPickupAddress'
  sandbox.addFaults({ path, body: { status: 'success', data: branches } })
  const bloc = new InStorePickupBloc({ ...contact, address: `Velmor ${branch}` })
  await stateAfter(bloc, new PickupAddressesFetched(), ({ pageStatus }) => pageStatus === 'success')
  expect(bloc.state.pickupAddressId !== null).toBe(isSelected)
})
