import { useSandbox } from '../../../sandbox/test_helpers'
import { ShippingAddressRepository } from './shipping_address_repository'

const sandbox = useSandbox()

test('loads the Thai addresses again after a failure, and caches them after a success', async () => {
  const getPlaces = () => new ShippingAddressRepository().getShippingAddress()
  sandbox.addFaults({ path: '/cdn/', body: { status: 'error', message: 'Later' }, times: 1 })
  expect(await getPlaces()).toMatchObject({ isSuccess: false, message: 'Later' })
  sandbox.addFaults({ path: '/cdn/', status: 500, times: 1 })
  await expect(getPlaces()).rejects.toThrow('500')

  const { data } = await getPlaces()
  expect(data?.provinces).toHaveLength(77)
  expect(data?.districts).toHaveLength(928)
  const place = data?.subDistricts.find(({ subDistrictNameEn }) => subDistrictNameEn === 'Khlong Tan Nuea')
  expect(data?.districts.find(({ districtId }) => districtId === place?.districtId)).toMatchObject({
    districtNameEn: 'Watthana',
    provinceId: place?.provinceId,
  })
  expect(data?.zipcodes.find(({ subDistrictId }) => subDistrictId === String(place?.subDistrictId))?.zipcode).toBe(
    '10110',
  )

  await getPlaces()
  expect(sandbox.requests()).toHaveLength(3)
})
