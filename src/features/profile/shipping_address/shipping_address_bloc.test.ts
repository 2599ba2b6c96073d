import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import type { MarketplaceAddressData } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { Language } from '../../../core/language'
import { userRepository } from '../../../session/user_repository'
import { AddressInput, CityInput, Email, PhoneInput } from '../../../ui/inputs/inputs'
import { changeCountry, fullAddress, type ShippingAddressFullForm } from '../../../ui/inputs/shipping_address_full_form'
import type { ShippingAddressPageArguments } from '../route_arguments'
import {
  ShippingAddressBloc,
  ShippingAddressDeleted,
  ShippingAddressFormChanged,
  ShippingAddressLoaded,
  ShippingAddressSaved,
  ShippingAddressSetAsDefaultChanged,
  type ShippingAddressState,
} from './shipping_address_bloc'

const sandbox = useSandbox()

async function open(args?: ShippingAddressPageArguments, language: Language = 'en') {
  const bloc = new ShippingAddressBloc(args)
  const isLoaded = ({ pageStatus, placesStatus }: ShippingAddressState) =>
    pageStatus === 'success' && placesStatus === 'success'
  await stateAfter(bloc, new ShippingAddressLoaded({ language }), isLoaded)
  const change = (changes: Partial<ShippingAddressFullForm>) =>
    bloc.add(new ShippingAddressFormChanged({ form: { ...bloc.state.addressForm, ...changes } }))
  const isSettled = ({ status }: ShippingAddressState) => ['submissionSuccess', 'submissionFailure'].includes(status)
  return {
    bloc,
    change,
    save: () => stateAfter(bloc, new ShippingAddressSaved(), isSettled),
    remove: () => stateAfter(bloc, new ShippingAddressDeleted(), isSettled),
  }
}

const savedAddresses = async () => (await new MarketplaceRepository().getAddresses()).data
const thaiAddress = async () => (await savedAddresses())[0] as MarketplaceAddressData
const foreignAddress = async () => (await savedAddresses())[1] as MarketplaceAddressData

test.each([
  [
    'in Thailand',
    thaiAddress,
    { address: AddressInput.dirty('9 Soi Ari') },
    { address: '9 Soi Ari', province: 'Bangkok' },
  ],
  ['abroad', foreignAddress, { city: CityInput.dirty('Potsdam') }, { district: 'Potsdam' }],
])('updates an address %s, and keeps its other fields', async (_, find, changes, corrected) => {
  await signInAs('member@velmor.example')
  const before = await find()
  const { bloc, change, save } = await open({ address: before })
  expect(bloc.state.addressForm.status).toBe('pure')
  change(changes)
  const { pageResult } = await save()
  expect(pageResult).toMatchObject({ id: before.id, isDeleted: false, isDefault: before.isDefault })

  const inEnglish = before.country === 'TH' && { subDistrict: 'Khlong Tan Nuea', district: 'Watthana' }
  expect(await find()).toEqual({ ...before, ...inEnglish, ...corrected })
  const reopened = await open({ address: await find() }, 'th')
  expect(fullAddress(reopened.bloc.state.addressForm).split(', ')).toHaveLength(before.country === 'TH' ? 5 : 6)
})

test('finds a district only in its province, and requires a new selection if a place is unknown', async () => {
  await signInAs('member@velmor.example')
  const address = await thaiAddress()
  const placeOf = async (place: Partial<MarketplaceAddressData>) => {
    const { bloc, change } = await open({ address: { ...address, ...place } })
    const { provinceId, districtId, subDistrictId } = bloc.state.addressForm
    change({})
    const { addressInfo, addressForm } = bloc.state
    const district = addressInfo?.districts.find((place) => place.districtId === districtId)
    const subDistrict = addressInfo?.subDistricts.find((place) => place.subDistrictId === subDistrictId)
    return {
      isWithin: [district?.provinceId === provinceId, subDistrict?.districtId === districtId],
      status: addressForm.status,
      text: fullAddress({ ...addressForm, address: AddressInput.dirty('1') }),
    }
  }
  // Several provinces have a district with this name.
  for (const province of ['นครราชสีมา', 'บุรีรัมย์']) {
    const place = await placeOf({ province, district: 'เฉลิมพระเกียรติ', subDistrict: null })
    expect(place).toMatchObject({ isWithin: [true, false], status: 'invalid' })
  }
  expect(await placeOf({ province: 'Siam' })).toMatchObject({ status: 'invalid', text: '1, 10110' })
  expect(await placeOf({ subDistrict: 'Khlong Tan Nuea', zipCode: null })).toEqual({
    isWithin: [true, true],
    status: 'valid',
    text: '1, Khlong Tan Nuea, Watthana, Bangkok, 10110',
  })
})

test('keeps the default address until the user selects another one', async () => {
  await signInAs('member@velmor.example')
  const { bloc: defaultAddressBloc } = await open({ address: await thaiAddress() })
  defaultAddressBloc.add(new ShippingAddressSetAsDefaultChanged({ value: false }))
  expect(defaultAddressBloc).toMatchObject({ canDelete: false, state: { setAsDefault: true } })

  const { bloc, save } = await open({ address: await foreignAddress() })
  expect(bloc.canDelete).toBe(true)
  bloc.add(new ShippingAddressSetAsDefaultChanged({ value: true }))
  sandbox.addFaults({ path: '/api/marketplace/shipping/updateShippingAddress', loseResponse: true, times: 1 })
  expect((await save()).pageResult).toMatchObject({ isDefault: true })
  expect((await savedAddresses()).map(({ isDefault }) => isDefault)).toEqual([false, true])
})

test('creates an address for a guest, and clears the phone number if the country changes to Thailand', async () => {
  await continueAsGuest()
  const { bloc, change, save } = await open({ forceSetAsDefault: true })
  const { addressForm } = (await open({ address: { ...germanAddress, country: 'DE' } })).bloc.state
  change(addressForm)
  change(changeCountry(bloc.state.addressForm, 'NZ'))
  expect(bloc.state.addressForm).toMatchObject({ phone: { value: '4930123' }, status: 'valid' })
  change(changeCountry(bloc.state.addressForm, 'TH'))
  expect(bloc.state.addressForm).toMatchObject({ phone: PhoneInput.pure, status: 'invalid' })
  bloc.add(new ShippingAddressSaved())
  expect(await savedAddresses()).toEqual([])

  change({ ...addressForm, country: 'NZ' })
  const { pageResult } = await save()
  expect(pageResult).toMatchObject({ isDefault: true, country: 'NZ' })
  expect(await savedAddresses()).toMatchObject([
    { ...germanAddress, id: pageResult?.id, countryName: 'New Zealand', isDefault: true },
  ])
})

const createCall = '/api/marketplace/shipping/createShippingAddress'
const listCall = '/api/marketplace/shipping/getShippingAddress'

test.each([
  ['succeeds if the list of addresses is not available', [{ path: listCall, status: 500 }], 'submissionSuccess'],
  ['succeeds if only the response is lost', [{ path: createCall, loseResponse: true }], 'submissionSuccess'],
  [
    'fails if the response is lost, and the list of addresses is not available',
    [
      { path: createCall, loseResponse: true },
      { path: listCall, status: 500 },
    ],
    'submissionFailure',
  ],
])('creating the first address of a guest %s', async (_, faults, status) => {
  await continueAsGuest()
  const { bloc, change, save } = await open({ forceSetAsDefault: true })
  change((await open({ address: germanAddress })).bloc.state.addressForm)
  sandbox.addFaults(...faults)
  bloc.add(new ShippingAddressSaved())
  expect((await save()).status).toBe(status)
  sandbox.clearFaults()
  const [saved, ...others] = await savedAddresses()
  expect(others).toEqual([])
  if (status === 'submissionSuccess') expect(bloc.state.pageResult?.id).toBe(saved?.id)
})

test('saves two new addresses, even if the first request is slow', async () => {
  await signInAs('member@velmor.example')
  const { addressForm } = (await open({ address: await foreignAddress() })).bloc.state
  const before = (await savedAddresses()).length
  const release = sandbox.hold('/api/marketplace/shipping/createShippingAddress', { times: 1 })
  const saves = ['Potsdam', 'Ulm'].map(async (city) => {
    const { change, save } = await open()
    change({ ...addressForm, city: CityInput.dirty(city) })
    return save()
  })
  await untilIdle()
  release()
  await Promise.all(saves)
  expect((await savedAddresses()).slice(before).map(({ district }) => district)).toEqual(['Ulm', 'Potsdam'])
})

test('can retry after an error or a lost connection', async () => {
  await signInAs('member@velmor.example')
  const { change, save, remove } = await open({ address: await foreignAddress() })
  change({})
  const shipping = { path: '/api/marketplace/shipping/', times: 1 }
  sandbox.addFaults({ ...shipping, drop: true, times: 2 })
  expect(await save()).toMatchObject({ status: 'submissionFailure', failure: 'failedToSave', errorMessage: null })
  sandbox.addFaults({ ...shipping, body: { status: 'error', message: 'It is on its way there' } })
  expect(await remove()).toMatchObject({ failure: 'failedToDelete', errorMessage: 'It is on its way there' })
  expect(await remove()).toMatchObject({ status: 'submissionSuccess', pageResult: { id: 802, isDeleted: true } })
  expect(await savedAddresses()).toHaveLength(1)
})

test.each([
  [
    'DE',
    ['fullname', 'email', 'phone', 'addressLine1', 'city', 'state', 'postalCode'],
    { state: 'Berlin', postalCode: '10119' },
  ],
  ['HK', ['fullname', 'email', 'phone', 'addressLine1', 'city'], {}],
  ['TH', ['fullname', 'email', 'phone', 'address', 'province', 'district', 'subDistrict', 'zipcode'], null],
])('shows errors only for the required fields of an empty address in %s', async (country, required, place) => {
  await signInAs('member@velmor.example')
  const { bloc, change, save } = await open()
  change(changeCountry(bloc.state.addressForm, country))
  const isInvalid = ({ addressForm }: ShippingAddressState) => addressForm.status === 'invalid'
  const { addressForm } = await stateAfter(bloc, new ShippingAddressSaved(), isInvalid)
  const marked = Object.entries(addressForm).filter(([, field]) => field?.isPure === false && field.error)
  expect(marked.map(([name]) => name).sort()).toEqual([...required].sort())
  if (!place) return

  const texts = {
    fullname: 'Tai Man Chan',
    phone: '85291234567',
    addressLine1: '9 Nathan Road',
    city: 'Kowloon',
    ...place,
  }
  const fields = Object.entries(texts).map(([name, text]) => [name, AddressInput.dirty(text)])
  change({ ...Object.fromEntries(fields), email: Email.dirty('member@velmor.example') })
  expect((await save()).pageResult?.address).toBe(['9 Nathan Road', 'Kowloon', ...Object.values(place)].join(', '))
})

test('replaces an unsupported country of the SIM card when the countries are loaded', async () => {
  await continueAsGuest()
  userRepository.setRegion({ key: 'INTER', currency: 'USD', countryCodes: [] })
  userRepository.deviceRegion = 'IS'
  const release = sandbox.hold('/api/location/countries')
  const bloc = new ShippingAddressBloc()
  bloc.add(new ShippingAddressLoaded({ language: 'en' }))
  bloc.add(new ShippingAddressFormChanged({ form: { ...bloc.state.addressForm, city: CityInput.dirty('Berlin') } }))
  release()
  await untilIdle()
  expect(bloc.state.addressForm).toMatchObject({ country: 'BD', city: { value: 'Berlin' } })
})

test('can reload after the countries failed to load', async () => {
  sandbox.addFaults({ path: '/api/location/countries', status: 500, times: 1 })
  const bloc = new ShippingAddressBloc()
  const load = new ShippingAddressLoaded({ language: 'en' })
  await stateAfter(bloc, load, ({ pageStatus }) => pageStatus === 'failure')
  await stateAfter(bloc, load, ({ pageStatus }) => pageStatus === 'success')
})

const germanAddress: MarketplaceAddressData = {
  id: null,
  address: 'Torstrasse 140',
  subDistrict: '3rd floor',
  district: 'Berlin',
  province: 'Berlin',
  zipCode: '10119',
  email: 'guest@velmor.example',
  fullName: 'Anna Schneider',
  phoneNumber: '4930123',
  country: 'NZ',
  countryName: null,
  isDefault: null,
  addressType: null,
}
