import {
  getDistrictName,
  getProvinceName,
  getSubDistrictName,
  type ShippingAddressData,
  type ShippingAddressDistrictData,
  type ShippingAddressProvincesData,
  type ShippingAddressSubDistrictData,
} from '../../api/locations/thai_addresses'
import type { Language } from '../../core/language'
import type { Input } from './input'
import { DistrictInput, ProvinceInput, SubDistrictInput, ZipcodeInput } from './inputs'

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

/** A new province clears the district, the sub-district and the zip code. */
export function chooseProvince(place: ThaiPlace, chosen: ShippingAddressProvincesData, language: Language) {
  if (chosen.provinceId === place.provinceId) return null
  const province = ProvinceInput.dirty(getProvinceName(chosen, language))
  return { ...noDistrict, province, provinceId: chosen.provinceId }
}

export function chooseDistrict(place: ThaiPlace, chosen: ShippingAddressDistrictData, language: Language) {
  if (chosen.districtId === place.districtId) return null
  const district = DistrictInput.dirty(getDistrictName(chosen, language))
  return { ...noSubDistrict, district, districtId: chosen.districtId }
}

export function chooseSubDistrict(
  chosen: ShippingAddressSubDistrictData,
  language: Language,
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

interface SavedPlace {
  readonly province: string | null
  readonly district: string | null
  readonly subDistrict: string | null
  readonly zipCode: string | null
}

/** Returns the place of a saved address without its IDs. */
export function placeWithoutIds(saved: SavedPlace): ThaiPlace {
  return {
    ...noPlace,
    province: ProvinceInput.dirty(saved.province ?? ''),
    district: DistrictInput.dirty(saved.district ?? ''),
    subDistrict: SubDistrictInput.dirty(saved.subDistrict ?? ''),
    zipcode: ZipcodeInput.dirty(saved.zipCode ?? ''),
  }
}

/** False if the form contains a saved place that the app can't check yet, because the list of places is missing. */
export const canCheckPlace = ({ province }: ThaiPlace, places: ShippingAddressData | null): boolean =>
  places !== null || !province.value

/**
 * Adds the IDs to a form that was filled in before the places were loaded.
 *
 * @param language If set, translates the names, and removes unknown places. Otherwise keeps the saved names.
 */
export function identifyPlace<Form extends ThaiPlace>(
  form: Form,
  places: ShippingAddressData | null,
  language?: Language,
): Form {
  const { province, district, subDistrict, zipcode } = form
  if (!places || province.isPure || form.provinceId !== null) return form
  const saved = {
    province: province.value,
    district: district.value,
    subDistrict: subDistrict.value,
    zipCode: zipcode.value,
  }
  return { ...form, ...findPlace(saved, places, language) }
}

/** Finds the places of a saved address by name. */
function findPlace(saved: SavedPlace, places: ShippingAddressData, language?: Language): ThaiPlace {
  const isProvince = hasName(saved.province, getProvinceName)
  const isDistrict = hasName(saved.district, getDistrictName)
  const isSubDistrict = hasName(saved.subDistrict, getSubDistrictName)
  const province = places.provinces.find(isProvince)
  const district = places.districts.find((place) => place.provinceId === province?.provinceId && isDistrict(place))
  const subDistrict = places.subDistricts.find(
    (place) => place.districtId === district?.districtId && isSubDistrict(place),
  )
  const zipcode = subDistrict && zipcodeOf(subDistrict, places)
  const names = language
    ? {
        province: province && getProvinceName(province, language),
        district: district && getDistrictName(district, language),
        subDistrict: subDistrict && getSubDistrictName(subDistrict, language),
      }
    : saved
  return {
    province: ProvinceInput.dirty(names.province ?? ''),
    provinceId: province?.provinceId ?? null,
    district: DistrictInput.dirty(names.district ?? ''),
    districtId: district?.districtId ?? null,
    subDistrict: SubDistrictInput.dirty(names.subDistrict ?? ''),
    subDistrictId: subDistrict?.subDistrictId ?? null,
    zipcode: ZipcodeInput.dirty(saved.zipCode || (zipcode?.zipcode ?? '')),
    zipcodeId: zipcode?.zipcodeId ?? null,
  }
}

function hasName<Place>(name: string | null, nameOf: (place: Place, language: Language) => string) {
  return (place: Place) => Boolean(name) && [nameOf(place, 'th'), nameOf(place, 'en')].includes(name ?? '')
}

const zipcodeOf = ({ subDistrictId }: ShippingAddressSubDistrictData, { zipcodes }: ShippingAddressData) =>
  zipcodes.find((entry) => entry.subDistrictId === String(subDistrictId))
