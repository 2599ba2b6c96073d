import {
  getDistrictName,
  getProvinceName,
  getSubDistrictName,
  type ShippingAddressData,
  type ShippingAddressDistrictData,
  type ShippingAddressProvincesData,
  type ShippingAddressSubDistrictData,
} from '../../api/locations/thai_addresses'
import type { Input } from './input'
import { DistrictInput, ProvinceInput, SubDistrictInput, ZipcodeInput } from './inputs'

/** The part of a Thai address that is chosen step by step, from the province down to the zip code. */
export interface ThaiPlace {
  readonly province: Input<string | null>
  readonly provinceId: number | null
  readonly district: Input<string | null>
  readonly districtId: number | null
  readonly subDistrict: Input<string | null>
  readonly subDistrictId: number | null
  readonly zipcode: Input<string | null>
  readonly zipcodeId: number | null
}

const noSubDistrict = {
  subDistrict: SubDistrictInput.pure,
  subDistrictId: null,
  zipcode: ZipcodeInput.pure,
  zipcodeId: null,
}
const noDistrict = { district: DistrictInput.pure, districtId: null, ...noSubDistrict }
export const noPlace: ThaiPlace = { province: ProvinceInput.pure, provinceId: null, ...noDistrict }

/** Each of these empties what lies within the former choice; null when nothing changes. */
export function chooseProvince(place: ThaiPlace, chosen: ShippingAddressProvincesData, language: string) {
  if (chosen.provinceId === place.provinceId) return null
  const province = ProvinceInput.dirty(getProvinceName(chosen, language))
  return { ...noDistrict, province, provinceId: chosen.provinceId }
}

export function chooseDistrict(place: ThaiPlace, chosen: ShippingAddressDistrictData, language: string) {
  if (chosen.districtId === place.districtId) return null
  const district = DistrictInput.dirty(getDistrictName(chosen, language))
  return { ...noSubDistrict, district, districtId: chosen.districtId }
}

/** The zip code follows from the sub-district; one without a zip code can't be chosen. */
export function chooseSubDistrict(
  chosen: ShippingAddressSubDistrictData,
  language: string,
  { zipcodes }: ShippingAddressData,
) {
  const entry = zipcodes.find(({ subDistrictId }) => subDistrictId === String(chosen.subDistrictId))
  if (!entry) return null
  return {
    subDistrict: SubDistrictInput.dirty(getSubDistrictName(chosen, language)),
    subDistrictId: chosen.subDistrictId,
    zipcode: ZipcodeInput.dirty(entry.zipcode),
    zipcodeId: entry.zipcodeId,
  }
}
