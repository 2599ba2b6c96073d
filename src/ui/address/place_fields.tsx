import { useTranslation } from 'react-i18next'
import type { CountryData } from '../../api/locations/location_repository'
import {
  getDistrictName,
  getProvinceName,
  getSubDistrictName,
  type ShippingAddressData,
  type ShippingAddressDistrictData,
  type ShippingAddressProvincesData,
  type ShippingAddressSubDistrictData,
} from '../../api/locations/thai_addresses'
import type { FormStatus } from '../inputs/input'
import type { ThaiPlace } from '../inputs/thai_place'
import { currentLanguage } from '../texts'
import { type AddressPart, errorToShow, ZipcodeFormWidget } from './address_fields'
import { PickerField } from './picker_field'

interface ThaiPlaceFieldsProps {
  readonly input: ThaiPlace
  readonly addressData: ShippingAddressData | null
  readonly onProvinceChanged: (province: ShippingAddressProvincesData) => void
  readonly onDistrictChanged: (district: ShippingAddressDistrictData) => void
  readonly onSubDistrictChanged: (subDistrict: ShippingAddressSubDistrictData) => void
  readonly status?: FormStatus
}

/** From the province down to the zip code, each choice within the one before. */
export function ThaiPlaceFields({
  input,
  addressData,
  onProvinceChanged,
  onDistrictChanged,
  onSubDistrictChanged,
  status,
}: ThaiPlaceFieldsProps) {
  const { t } = useTranslation()
  const { province, provinceId, district, districtId, subDistrict, zipcode } = input
  return (
    <>
      <ProvinceFormWidget
        input={province}
        label={t('shippingForm.province')}
        provinces={addressData?.provinces ?? []}
        onChanged={onProvinceChanged}
        status={status}
      />
      <DistrictFormWidget
        input={district}
        label={t('shippingForm.district')}
        districts={addressData?.districts ?? []}
        provinceId={provinceId}
        onChanged={onDistrictChanged}
        status={status}
      />
      <SubDistrictFormWidget
        input={subDistrict}
        label={t('shippingForm.subDistrict')}
        subDistricts={addressData?.subDistricts ?? []}
        provinceId={provinceId}
        districtId={districtId}
        onChanged={onSubDistrictChanged}
        status={status}
      />
      <ZipcodeFormWidget input={zipcode} label={t('shippingForm.zipcode')} />
    </>
  )
}

interface PlaceFieldProps<Place> {
  /** Holds a name of the chosen place, in either language. */
  readonly input: AddressPart
  readonly label: string
  readonly onChanged: (place: Place) => void
  readonly status?: FormStatus
}

interface ProvinceFieldProps extends PlaceFieldProps<ShippingAddressProvincesData> {
  readonly provinces: readonly ShippingAddressProvincesData[]
}

export function ProvinceFormWidget({ provinces, ...field }: ProvinceFieldProps) {
  const { t } = useTranslation()
  return (
    <PlaceField
      {...field}
      places={provinces}
      idOf={(province) => province.provinceId}
      nameOf={getProvinceName}
      emptyMessage={t('noDataFound')}
    />
  )
}

interface DistrictFieldProps extends PlaceFieldProps<ShippingAddressDistrictData> {
  readonly districts: readonly ShippingAddressDistrictData[]
  readonly provinceId: number | null
}

export function DistrictFormWidget({ districts, provinceId, ...field }: DistrictFieldProps) {
  const { t } = useTranslation()
  return (
    <PlaceField
      {...field}
      places={districts}
      isOffered={(district) => provinceId !== null && district.provinceId === provinceId}
      idOf={(district) => district.districtId}
      nameOf={getDistrictName}
      emptyMessage={t(provinceId === null ? 'shippingForm.selectProvince' : 'shippingForm.resultNotFound')}
    />
  )
}

interface SubDistrictFieldProps extends PlaceFieldProps<ShippingAddressSubDistrictData> {
  readonly subDistricts: readonly ShippingAddressSubDistrictData[]
  readonly provinceId: number | null
  readonly districtId: number | null
}

export function SubDistrictFormWidget({ subDistricts, provinceId, districtId, ...field }: SubDistrictFieldProps) {
  const { t } = useTranslation()
  return (
    <PlaceField
      {...field}
      places={subDistricts}
      isOffered={(place) => districtId !== null && place.districtId === districtId && place.provinceId === provinceId}
      idOf={(place) => place.subDistrictId}
      nameOf={getSubDistrictName}
      emptyMessage={t(districtId === null ? 'shippingForm.selectDistrict' : 'shippingForm.resultNotFound')}
    />
  )
}

interface CountryFieldProps {
  readonly label: string
  /** Code of the chosen country. */
  readonly value: string | null
  readonly countryMapping: ReadonlyMap<string, CountryData>
  readonly onChanged: (countryCode: string) => void
}

export function CountryFormWidget({ label, value, countryMapping, onChanged }: CountryFieldProps) {
  const { t } = useTranslation()
  const chosen = countryMapping.get(value ?? '')
  return (
    <PickerField
      label={label}
      entries={() => [...countryMapping]}
      chosen={value !== null && chosen ? ([value, chosen] as const) : undefined}
      idOf={([code]) => code}
      textOf={([, { countryName }]) => countryName ?? ''}
      isMeant={([code, { countryName, locationKey }], search) =>
        locationKey?.toLowerCase() === search ||
        code.toLowerCase().includes(search) ||
        Boolean(countryName?.toLowerCase().includes(search))
      }
      emptyMessage={t('noDataFound')}
      onChanged={([code]) => onChanged(code)}
    />
  )
}

interface AnyPlaceFieldProps<Place> extends PlaceFieldProps<Place> {
  readonly places: readonly Place[]
  readonly isOffered?: (place: Place) => boolean
  readonly idOf: (place: Place) => number | null
  readonly nameOf: (place: Place, languageCode: string) => string
  readonly emptyMessage: string
}

function PlaceField<Place>({
  input,
  label,
  onChanged,
  status,
  places,
  isOffered = () => true,
  idOf,
  nameOf,
  emptyMessage,
}: AnyPlaceFieldProps<Place>) {
  const language = currentLanguage()
  const textOf = (place: Place) => nameOf(place, language)
  const isNamed = (place: Place) => nameOf(place, 'th') === input.value || nameOf(place, 'en') === input.value
  const findChosen = () => places.find((place) => isOffered(place) && isNamed(place)) ?? places.find(isNamed)
  return (
    <PickerField
      label={label}
      entries={() => {
        // The file marks places that are not to be chosen with a star, and has them in the order of the Thai alphabet.
        const offered = places.filter((place) => isOffered(place) && !textOf(place).includes('*'))
        return language === 'th' ? offered : offered.sort((a, b) => (textOf(a) < textOf(b) ? -1 : 1))
      }}
      // Many places share a name: those within reach come first.
      chosen={input.value ? findChosen() : undefined}
      idOf={(place) => String(idOf(place))}
      textOf={textOf}
      // People type a name in the script they have at hand.
      isMeant={(place, search) =>
        ['th', 'en'].some((language) => nameOf(place, language).toLowerCase().includes(search))
      }
      emptyMessage={emptyMessage}
      error={errorToShow(input, status)}
      onChanged={onChanged}
    />
  )
}
