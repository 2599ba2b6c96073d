import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { AddressInput } from '../../../ui/inputs/inputs'
import { addressFromForm } from '../../../ui/inputs/shipping_address_form'
import {
  CareSettingEditShippingAddressLoaded,
  CareShippingAddressChanged,
  CareShippingAddressUpdateButtonPressed,
  EditShippingAddressBloc,
} from './edit_shipping_address_bloc'

const sandbox = useSandbox({ app: 'care' })
const subscriptions = () => new CareSubscriptionRepository()
const savedAddress = async (): Promise<CareShippingAddress | null> => {
  const { data } = await subscriptions().getSubscription(4001)
  return data?.careMember ? shippingAddressOf(data.careMember) : null
}

let bloc: EditShippingAddressBloc
beforeEach(async () => {
  await signInAs('care@velmor.example')
  bloc = new EditShippingAddressBloc()
})
afterEach(() => bloc.close())

const load = () =>
  stateAfter(bloc, new CareSettingEditShippingAddressLoaded(), ({ pageStatus, placesStatus }) =>
    [pageStatus, placesStatus].every((status) => ['success', 'failure'].includes(status)),
  )
const update = () =>
  stateAfter(bloc, new CareShippingAddressUpdateButtonPressed(), ({ status, shippingAddress }) => {
    return /Success|Failure/.test(status) || shippingAddress.status === 'invalid'
  })
const typeAddress = (text: string) => {
  const form = { ...bloc.state.shippingAddress, address: AddressInput.dirty(text) }
  bloc.add(new CareShippingAddressChanged({ form }))
}

// This test must run first, because the app caches the list of places.
test.each([
  ['/cdn/member/dist/json/address.json', { pageStatus: 'success', placesStatus: 'failure' }],
  ['/api/care/subscriptions/4001', { pageStatus: 'failure', placesStatus: 'success' }],
])('can be reloaded if %s does not respond', async (path, expected) => {
  sandbox.addFaults({ path, drop: true, times: 1 })
  expect(await load()).toMatchObject(expected)
  typeAddress('99/9 Soi Ari 5')
  const { pageStatus, placesStatus, shippingAddress } = await load()
  expect([pageStatus, placesStatus]).toEqual(['success', 'success'])
  expect(shippingAddress).toMatchObject({ provinceId: expect.any(Number) })
  expect(shippingAddress.address.value === '99/9 Soi Ari 5').toBe(expected.pageStatus === 'success')
})

test('loads the saved address and changes only the edited field', async () => {
  const before = await savedAddress()
  const { shippingAddress } = await load()
  expect(addressFromForm(shippingAddress)).toEqual(before)
  expect(shippingAddress).toMatchObject({ provinceId: expect.any(Number), subDistrictId: expect.any(Number) })

  typeAddress('')
  expect(await update()).toMatchObject({ shippingAddress: { status: 'invalid' } })
  typeAddress('99/9 Soi Ari 5')
  sandbox.addFaults({ path: '/api/care/subscriptions/changeAddress', drop: true, times: 1 })
  expect(await update()).toMatchObject({
    status: 'submissionFailure',
    shippingAddress: { address: { value: '99/9 Soi Ari 5' } },
  })
  expect(await savedAddress()).toEqual(before)
  expect(await update()).toMatchObject({ status: 'submissionSuccess' })
  expect(await savedAddress()).toEqual({ ...before, address: '99/9 Soi Ari 5' })
})

test('finds the subdistrict in the right province if its name is not unique', async () => {
  const saved = {
    address: '1',
    subDistrict: 'ในเมือง',
    district: 'เมืองขอนแก่น',
    province: 'ขอนแก่น',
    zipCode: '40000',
    phone: '0812345678',
  }
  await subscriptions().updateShippingAddress(4001, saved)
  const { shippingAddress, addressInfo } = await load()
  expect(addressFromForm(shippingAddress)).toEqual(saved)
  const subDistrict = addressInfo?.subDistricts.find(
    ({ subDistrictId }) => subDistrictId === shippingAddress.subDistrictId,
  )
  expect(subDistrict).toMatchObject({ provinceId: shippingAddress.provinceId, districtId: shippingAddress.districtId })
})
