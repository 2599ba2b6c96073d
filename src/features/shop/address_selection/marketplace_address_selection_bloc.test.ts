import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { userRepository } from '../../../session/user_repository'
import type { MarketplaceAddressSelectionPageArguments } from '../route_arguments'
import {
  MarketplaceAddressSelectionBloc,
  MarketplaceAddressSelectionLoaded,
  ShippingAddressDeleted,
} from './marketplace_address_selection_bloc'

const sandbox = useSandbox()

const defaultAddress = 801
const abroad = 802

async function open(current: MarketplaceAddressSelectionPageArguments) {
  await signInAs('member@velmor.example')
  const bloc = new MarketplaceAddressSelectionBloc(current)
  const load = (selectedShippingAddressId?: number) =>
    stateAfter(
      bloc,
      new MarketplaceAddressSelectionLoaded({ selectedShippingAddressId }),
      ({ status }) => status === 'success',
    )
  await load()
  return { bloc, load }
}

test('keeps the selected address, and selects the default address after its deletion', async () => {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  const { bloc } = await open({ selectedShippingAddressId: abroad })
  expect(bloc.resultAfterChanges).toMatchObject({ id: abroad, country: 'DE', shippingType: 'delivery' })
  bloc.add(new ShippingAddressDeleted({ id: abroad }))
  expect(bloc.resultAfterChanges).toMatchObject({ id: defaultAddress })
  bloc.add(new ShippingAddressDeleted({ id: defaultAddress }))
  expect(bloc.resultAfterChanges).toBe('noAddress')
})

test.each([
  [{ keepsRegion: false }, 'noAddress'],
  [{ keepsRegion: true }, { id: abroad }],
])('selects an address abroad after a deletion only if the prices stay the same: %j', async (region, result) => {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  const { bloc } = await open({ selectedShippingAddressId: defaultAddress, ...region })
  bloc.add(new ShippingAddressDeleted({ id: defaultAddress }))
  expect({ result: bloc.resultAfterChanges }).toMatchObject({ result })
})

test('keeps the branch of a pickup order until an address is added', async () => {
  const { bloc, load } = await open({ selectedShippingAddressId: 9001, shippingAddress: { type: 'inStorePickup' } })
  bloc.add(new ShippingAddressDeleted({ id: defaultAddress }))
  expect([bloc.state.selectedShippingAddressId, bloc.resultAfterChanges]).toEqual([null, undefined])
  await load(abroad)
  expect(bloc.resultAfterChanges).toMatchObject({ id: abroad })
})

test('keeps the selection after a failed load and a retry', async () => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/marketplace/shipping/getShippingAddress', drop: true, times: 1 })
  const bloc = new MarketplaceAddressSelectionBloc({ selectedShippingAddressId: abroad })
  await stateAfter(bloc, new MarketplaceAddressSelectionLoaded(), ({ status }) => status === 'failure')
  await stateAfter(bloc, new MarketplaceAddressSelectionLoaded(), ({ status }) => status === 'success')
  expect(bloc.state.selectedShippingAddressId).toBe(abroad)
})
