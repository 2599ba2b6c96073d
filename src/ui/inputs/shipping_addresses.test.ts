import { userRepository } from '../../session/user_repository'
import { AddressInput, CityInput, Email, Fullname, PhoneInput } from './inputs'
import {
  changeCountry,
  emptyShippingAddressFullForm,
  fullAddress,
  initialCountry,
  type ShippingAddressFullForm,
} from './shipping_address_full_form'
import { chooseDistrict, chooseProvince, chooseSubDistrict, noPlace } from './thai_place'

const bangkok = { geoId: 2, provinceCode: '1', provinceId: 1, provinceName: 'กรุงเทพมหานคร', provinceNameEn: 'Bangkok' }
const krabi = { geoId: 2, provinceCode: '2', provinceId: 2, provinceName: 'กระบี่', provinceNameEn: 'Krabi' }
const watthana = {
  geoId: 2,
  districtCode: '11',
  districtId: 11,
  provinceId: 1,
  districtName: 'วัฒนา',
  districtNameEn: 'Watthana',
}
const pathumWan = {
  geoId: 2,
  districtCode: '12',
  districtId: 12,
  provinceId: 1,
  districtName: 'ปทุมวัน',
  districtNameEn: 'Pathum Wan',
}
const lumphini = {
  geoId: 2,
  subDistrictCode: '100701',
  subDistrictId: 121,
  districtId: 12,
  provinceId: 1,
  subDistrictName: 'ลุมพินี',
  subDistrictNameEn: 'Lumphini',
}
const places = {
  provinces: [bangkok, krabi],
  districts: [watthana, pathumWan],
  subDistricts: [lumphini],
  zipcodes: [
    {
      subDistrictId: '121',
      districtId: '7',
      provinceId: '1',
      subDistrictCode: '100701',
      zipcodeId: 9,
      zipcode: '10330',
    },
  ],
}

const inBangkok: ShippingAddressFullForm = {
  ...emptyShippingAddressFullForm('TH'),
  ...chooseProvince(noPlace, bangkok, 'en'),
  ...chooseDistrict(noPlace, pathumWan, 'en'),
  ...chooseSubDistrict(lumphini, 'en', places),
  fullname: Fullname.dirty('Mali'),
  email: Email.dirty('mali@velmor.example'),
  phone: PhoneInput.dirty('0812345678'),
  address: AddressInput.dirty('1 Rama IV Road'),
}

test('clears the dependent fields when the province or district changes', () => {
  const textAfter = (change: Partial<ShippingAddressFullForm> | null) => fullAddress({ ...inBangkok, ...change })
  expect(textAfter(null)).toBe('1 Rama IV Road, Lumphini, Pathum Wan, Bangkok, 10330')
  expect(textAfter(chooseProvince(inBangkok, krabi, 'th'))).toBe('1 Rama IV Road, กระบี่')
  expect(textAfter(chooseDistrict(inBangkok, watthana, 'en'))).toBe('1 Rama IV Road, Watthana, Bangkok')
  expect(chooseProvince(inBangkok, krabi, 'th')).toMatchObject({
    districtId: null,
    subDistrictId: null,
    zipcodeId: null,
  })

  expect(chooseProvince(inBangkok, bangkok, 'th')).toBeNull()
  expect(chooseDistrict(inBangkok, pathumWan, 'th')).toBeNull()
  expect(chooseSubDistrict({ ...lumphini, subDistrictId: 122 }, 'en', places)).toBeNull()
})

test('keeps only the name, email and street when the country changes from Thailand, and all fields otherwise', () => {
  const { fullname, email, address } = inBangkok
  const abroad = changeCountry(inBangkok, 'US')
  expect(abroad).toEqual({ ...emptyShippingAddressFullForm('US'), fullname, email, address })

  const lyon = { ...abroad, city: CityInput.dirty('Lyon'), phone: PhoneInput.dirty('33123456') }
  for (const country of ['FR', 'TH']) expect(changeCountry(lyon, country)).toEqual({ ...lyon, country })
  expect(changeCountry(inBangkok, 'TH')).toEqual(inBangkok)
})

test.each([
  ['TH', 'CA', 'TH'],
  ['FR', 'CA', 'FR'],
  ['EU', 'FR', 'FR'],
  ['EU', 'GB', 'DE'],
  ['EU', 'TH', 'DE'],
  ['INTER', 'CA', 'CA'],
  ['INTER', 'GB', 'BD'],
  ['INTER', 'TH', 'BD'],
])('a new address in region %s with a SIM card from %s starts with country %s', (region, simCountry, country) => {
  userRepository.deviceRegion = simCountry
  userRepository.setRegion({ key: region, currency: null, countryCodes: ['DE', 'FR'] })
  const countries = new Map(['BD', 'CA', 'DE', 'FR', 'TH'].map((code) => [code, {}]))
  const form = emptyShippingAddressFullForm(region)
  expect(initialCountry(form, countries)).toBe(country)
  expect(initialCountry({ ...form, address: AddressInput.dirty('1 Main Street') }, countries)).toBe(region)
})
