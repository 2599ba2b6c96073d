import { useSandbox } from '../../../sandbox/test_helpers'
import { ShippingAddressRepository } from './shipping_address_repository'

const sandbox = useSandbox()

test('downloads the Thai addresses only once, but retries after a failure', async () => {
  const getAddresses = () => new ShippingAddressRepository().getShippingAddress()
  sandbox.addFaults({ path: '/cdn/', body: { status: 'error', message: 'Later' }, times: 1 })
  expect(await getAddresses()).toMatchObject({ isSuccess: false, message: 'Later' })
  sandbox.addFaults({ path: '/cdn/', status: 500, times: 1 })
  await expect(getAddresses()).rejects.toThrow('500')

  const [{ data }] = await Promise.all([getAddresses(), getAddresses()])
  expect(data?.provinces).toHaveLength(77)
  expect(data?.districts).toHaveLength(928)
  const subDistrict = data?.subDistricts.find(({ subDistrictNameEn }) => subDistrictNameEn === 'Khlong Tan Nuea')
  expect(data?.districts.find(({ districtId }) => districtId === subDistrict?.districtId)).toMatchObject({
    districtNameEn: 'Watthana',
    provinceId: subDistrict?.provinceId,
  })
  expect(
    data?.zipcodes.find(({ subDistrictId }) => subDistrictId === String(subDistrict?.subDistrictId))?.zipcode,
  ).toBe('10110')

  await getAddresses()
  expect(sandbox.requests()).toHaveLength(3)
})
