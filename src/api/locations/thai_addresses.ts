import type { Language } from '../../core/language'
import { fromKey, type Infer, int, listOf, model, text } from '../fields'
import { fromThaiOrEnglish } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

const geoId = fromKey('GEO_ID', int)
const subDistrictCode = fromKey('SUB_DISTRICT_CODE', text)

const province = model({
  provinceId: fromKey('PROVINCE_ID', int),
  provinceName: fromKey('PROVINCE_NAME', text),
  provinceNameEn: fromKey('PROVINCE_NAME_EN', text),
  ...eachIfReadable({ geoId, provinceCode: fromKey('PROVINCE_CODE', text) }),
})
export type ShippingAddressProvincesData = Infer<typeof province>

const district = model({
  districtId: fromKey('DISTRICT_ID', int),
  provinceId: fromKey('PROVINCE_ID', int),
  districtName: fromKey('DISTRICT_NAME', text),
  districtNameEn: fromKey('DISTRICT_NAME_EN', text),
  ...eachIfReadable({ geoId, districtCode: fromKey('DISTRICT_CODE', text) }),
})
export type ShippingAddressDistrictData = Infer<typeof district>

const subDistrict = model({
  subDistrictId: fromKey('SUB_DISTRICT_ID', int),
  districtId: fromKey('DISTRICT_ID', int),
  provinceId: fromKey('PROVINCE_ID', int),
  subDistrictName: fromKey('SUB_DISTRICT_NAME', text),
  subDistrictNameEn: fromKey('SUB_DISTRICT_NAME_EN', text),
  ...eachIfReadable({ geoId, subDistrictCode }),
})
export type ShippingAddressSubDistrictData = Infer<typeof subDistrict>

const zipcode = model({
  /** The server sends this ID as a text. In the list of sub-districts, the same ID is a number. */
  subDistrictId: fromKey('SUB_DISTRICT_ID', text),
  zipcodeId: fromKey('ZIPCODE_ID', int),
  zipcode: fromKey('ZIPCODE', text),
  ...eachIfReadable({
    districtId: fromKey('DISTRICT_ID', text),
    provinceId: fromKey('PROVINCE_ID', text),
    subDistrictCode,
  }),
})

export const shippingAddressData = model({
  provinces: listOf(province),
  districts: listOf(district),
  subDistricts: listOf(subDistrict),
  zipcodes: listOf(zipcode),
})
export type ShippingAddressData = Infer<typeof shippingAddressData>

export function getProvinceName(place: ShippingAddressProvincesData, language: Language): string {
  return fromThaiOrEnglish(language, place.provinceName, place.provinceNameEn)
}

export function getDistrictName(place: ShippingAddressDistrictData, language: Language): string {
  return fromThaiOrEnglish(language, place.districtName, place.districtNameEn)
}

export function getSubDistrictName(place: ShippingAddressSubDistrictData, language: Language): string {
  return fromThaiOrEnglish(language, place.subDistrictName, place.subDistrictNameEn)
}
