import { stateAfter, untilIdle, useSandbox } from '../../../sandbox/for_tests'
import { goOnAsGuest, signInAs } from '../../../sandbox/visitors'
import { Email, Fullname, PhoneInput } from '../inputs/inputs'
import {
  canSavePickup,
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
  ['guest', goOnAsGuest, 0],
])('a %s collects an order once a branch and a contact are there', async (_, begin, profileId) => {
  await begin()
  const bloc = new InStorePickupBloc()
  const isLoaded = ({ pageStatus }: InStorePickupState) => pageStatus === 'success'
  const { pickupAddresses } = await stateAfter(bloc, new PickupAddressesFetched(), isLoaded)
  const [branch] = pickupAddresses
  bloc.add(new SelectedPickupAddress({ pickupAddressId: branch?.pickupAddressId ?? null }))
  bloc.add(new InStorePickupFormChanged({ form: { fullname: Fullname.dirty('Anna'), phone: PhoneInput.dirty('08') } }))
  expect(canSavePickup(bloc.state)).toBe(false)
  bloc.add(new InStorePickupFormSaved())
  await untilIdle()
  const call = '/api/marketplace/shipping/createPickupAddress'
  expect(sandbox.requests(call)).toEqual([])

  bloc.add(new InStorePickupFormChanged({ form: { email: Email.dirty('anna@velmor.example') } }))
  sandbox.faults({ path: call, body: { status: 'success' }, times: 1 })
  await stateAfter(bloc, new InStorePickupFormSaved(), ({ status }) => status === 'submissionFailure')
  const isSaved = ({ status }: InStorePickupState) => status === 'submissionSuccess'
  const { selectedPickupAddress } = await stateAfter(bloc, new InStorePickupFormSaved(), isSaved)
  expect(selectedPickupAddress).toMatchObject({ id: expect.any(Number), fullName: 'Anna' })
  expect(selectedPickupAddress?.address).toContain(branch?.addressName?.th)
  expect(sandbox.requests(call).at(-1)?.body).toMatchObject({ profileId, fullname: 'Anna' })
})

test.each([
  ['its branch', 'สาขาสยาม, ชั้น 4', true],
  ['a branch that is gone', 'สาขาเก่า, ชั้น 4', false],
])('an order that is collected already knows its contact and %s', async (_, branch, canSave) => {
  await signInAs('member@velmor.example')
  const contact = { fullName: 'Anna', email: 'anna@velmor.example', phoneNumber: '0812345678' }
  const bloc = new InStorePickupBloc({ ...contact, address: `Velmor ${branch}` })
  await stateAfter(bloc, new PickupAddressesFetched(), ({ pageStatus }) => pageStatus === 'success')
  expect(canSavePickup(bloc.state)).toBe(canSave)
})
