import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
import type { MarketplaceAddressSelectionPageArguments } from '../route_arguments'
import {
  MarketplaceAddressSelectionBloc,
  MarketplaceAddressSelectionLoaded,
  ShippingAddressDeleted,
} from './marketplace_address_selection_bloc'

const sandbox = useSandbox()

const home = 801 // the default one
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

test('the address in use stays marked; once it is gone, the default one takes its place', async () => {
  const { bloc } = await open({ selectedShippingAddressId: abroad })
  expect(bloc.outcome).toMatchObject({ id: abroad, country: 'DE', shippingType: 'delivery' })
  bloc.add(new ShippingAddressDeleted({ id: abroad }))
  expect(bloc.outcome).toMatchObject({ id: home })
  bloc.add(new ShippingAddressDeleted({ id: home }))
  expect(bloc.outcome).toBe('noAddress')
})

test('an order that is collected at a branch stays there, unless an address is added for it', async () => {
  const { bloc, load } = await open({ selectedShippingAddressId: 9001, shippingAddress: { type: 'inStorePickup' } })
  bloc.add(new ShippingAddressDeleted({ id: home }))
  expect([bloc.state.selectedShippingAddressId, bloc.outcome]).toEqual([null, undefined])
  await load(abroad)
  expect(bloc.outcome).toMatchObject({ id: abroad })
})

test('addresses that did not load can be asked for anew, with the same one marked', async () => {
  await signInAs('member@velmor.example')
  sandbox.faults({ path: '/api/marketplace/shipping/getShippingAddress', drop: true, times: 1 })
  const bloc = new MarketplaceAddressSelectionBloc({ selectedShippingAddressId: abroad })
  await stateAfter(bloc, new MarketplaceAddressSelectionLoaded(), ({ status }) => status === 'failure')
  await stateAfter(bloc, new MarketplaceAddressSelectionLoaded(), ({ status }) => status === 'success')
  expect(bloc.state.selectedShippingAddressId).toBe(abroad)
})
