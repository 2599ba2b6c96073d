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

test.each([
  ['the response is lost', { path: '/api/marketplace/shipping/createPickupAddress', loseResponse: true }],
  ['the saved contacts are not available', { path: '/api/marketplace/shipping/getShippingAddress', status: 500 }],
])('saves a pickup contact once if %s', async (_, fault) => {
  await continueAsGuest()
  const contact = { fullName: 'Anna', email: 'anna@velmor.example', phoneNumber: '0812345678' }
  const bloc = new InStorePickupBloc(contact)
  await stateAfter(bloc, new PickupAddressesFetched(), ({ pageStatus }) => pageStatus === 'success')
  bloc.add(new SelectedPickupAddress({ pickupAddressId: 61 }))
  sandbox.addFaults(fault)
  bloc.add(new InStorePickupFormSaved())
  const isSent = ({ status }: InStorePickupState) => /Success|Failure/.test(status)
  const { status, selectedPickupAddress } = await stateAfter(bloc, new InStorePickupFormSaved(), isSent)
  expect(status).toBe('submissionSuccess')
  sandbox.clearFaults()
  const { data } = await new MarketplaceRepository().getPickupContacts()
  expect(data.map(({ id }) => id)).toEqual([selectedPickupAddress?.id])
})

test.each([
  ['selects its branch', 'สาขาสยาม, ชั้น 4', true],
  ['selects a branch whose name contains a comma', 'สาขาสีลม, อาคาร A, ชั้น 2', true],
  ['selects no branch if the old one has closed', 'สาขาเก่า, ชั้น 4', false],
])('changing an existing pickup %s', async (_, branch, isSelected) => {
  await signInAs('member@velmor.example')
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
