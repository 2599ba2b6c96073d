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
  places: ShippingAddressData,
) {
  const entry = zipcodeOf(chosen, places)
  if (!entry) return null
  return {
    subDistrict: SubDistrictInput.dirty(getSubDistrictName(chosen, language)),
    subDistrictId: chosen.subDistrictId,
    zipcode: ZipcodeInput.dirty(entry.zipcode),
    zipcodeId: entry.zipcodeId,
  }
}

/** A place as an address was saved with it: by its names, in Thai or English. */
interface SavedPlace {
  readonly province: string | null
  readonly district: string | null
  readonly subDistrict: string | null
  readonly zipCode: string | null
}

/**
 * Finds a saved place again, each part within the one before, since names repeat. What is not found is empty, and has to
 * be chosen anew.
 */
export function findPlace(saved: SavedPlace, places: ShippingAddressData, language: string): ThaiPlace {
  const isProvince = isCalled(saved.province, getProvinceName)
  const isDistrict = isCalled(saved.district, getDistrictName)
  const isSubDistrict = isCalled(saved.subDistrict, getSubDistrictName)
  const province = places.provinces.find(isProvince)
  const district = places.districts.find((one) => one.provinceId === province?.provinceId && isDistrict(one))
  const subDistrict = places.subDistricts.find((one) => one.districtId === district?.districtId && isSubDistrict(one))
  const zipcode = subDistrict && zipcodeOf(subDistrict, places)
  return {
    province: ProvinceInput.dirty(province ? getProvinceName(province, language) : ''),
    provinceId: province?.provinceId ?? null,
    district: DistrictInput.dirty(district ? getDistrictName(district, language) : ''),
    districtId: district?.districtId ?? null,
    subDistrict: SubDistrictInput.dirty(subDistrict ? getSubDistrictName(subDistrict, language) : ''),
    subDistrictId: subDistrict?.subDistrictId ?? null,
    zipcode: ZipcodeInput.dirty(saved.zipCode || (zipcode?.zipcode ?? '')),
    zipcodeId: zipcode?.zipcodeId ?? null,
  }
}

function isCalled<Place>(name: string | null, nameOf: (place: Place, language: string) => string) {
  return (place: Place) => Boolean(name) && [nameOf(place, 'th'), nameOf(place, 'en')].includes(name ?? '')
}

const zipcodeOf = ({ subDistrictId }: ShippingAddressSubDistrictData, { zipcodes }: ShippingAddressData) =>
  zipcodes.find((entry) => entry.subDistrictId === String(subDistrictId))
