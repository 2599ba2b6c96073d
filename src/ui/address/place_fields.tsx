import { useTranslation } from 'react-i18next'
import type { CountryData } from '../../api/locations/location_repository'
import type { PlacesState } from '../../api/locations/places_state'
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
import { ChoiceField } from '../forms/text_field'
import { errorToShow, type FormStatus } from '../inputs/input'
import { chooseDistrict, chooseProvince, chooseSubDistrict, type ThaiPlace } from '../inputs/thai_place'
import { LoadedContent } from '../pages/loaded_content'
import { useLanguage } from '../texts'
import { type AddressPart, ZipcodeFormWidget } from './address_fields'
import { PickerField } from './picker_field'

interface FormProps {
  readonly input: ThaiPlace
  /** Null while the places are loading. */
  readonly addressData: ShippingAddressData | null
  readonly status?: FormStatus
}

export interface PlacesProps {
  readonly places: PlacesState
  readonly onReloadPlaces: () => void
}

interface ThaiPlaceFieldsProps extends Omit<FormProps, 'addressData'>, PlacesProps {
  /** Pass the function from `useFormChanges`. */
  readonly onChanged: (getChanges: (place: ThaiPlace) => Partial<ThaiPlace> | null) => void
}

export function ThaiPlaceFields({ onChanged, places, onReloadPlaces, ...input }: ThaiPlaceFieldsProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const fieldsWith = (addressData: ShippingAddressData | null) => {
    const form = { ...input, addressData }
    return (
      <>
        <ProvinceFormWidget
          {...form}
          onChanged={(province) => onChanged((place) => chooseProvince(place, province, language))}
        />
        <DistrictFormWidget
          {...form}
          onChanged={(district) => onChanged((place) => chooseDistrict(place, district, language))}
        />
        <SubDistrictFormWidget
          {...form}
          onChanged={(subDistrict) =>
            onChanged(() => addressData && chooseSubDistrict(subDistrict, language, addressData))
          }
        />
        <ZipcodeFormWidget input={form.input.zipcode} label={t('shippingForm.zipcode')} />
      </>
    )
  }
  return (
    <LoadedContent
      status={places.placesStatus}
      errorMessage={places.placesFailure}
      data={places.addressInfo}
      onReload={onReloadPlaces}
      whileLoading={fieldsWith(null)}
    >
      {fieldsWith}
    </LoadedContent>
  )
}

interface PlaceFormProps<Place> extends FormProps {
  readonly onChanged: (place: Place) => void
}

function ProvinceFormWidget({ input, addressData, ...field }: PlaceFormProps<ShippingAddressProvincesData>) {
  const { t } = useTranslation()
  return (
    <PlaceField
      {...field}
      label={t('shippingForm.province')}
      name={input.province}
      id={input.provinceId}
      places={addressData?.provinces}
      idOf={(province) => province.provinceId}
      nameOf={getProvinceName}
      emptyMessage={t('noDataFound')}
    />
  )
}

function DistrictFormWidget({ input, addressData, ...field }: PlaceFormProps<ShippingAddressDistrictData>) {
  const { t } = useTranslation()
  const { provinceId } = input
  return (
    <PlaceField
      {...field}
      label={t('shippingForm.district')}
      name={input.district}
      id={input.districtId}
      places={addressData?.districts}
      isOffered={(district) => provinceId !== null && district.provinceId === provinceId}
      idOf={(district) => district.districtId}
      nameOf={getDistrictName}
      emptyMessage={t(provinceId === null ? 'shippingForm.selectProvince' : 'shippingForm.resultNotFound')}
    />
  )
}

function SubDistrictFormWidget({ input, addressData, ...field }: PlaceFormProps<ShippingAddressSubDistrictData>) {
  const { t } = useTranslation()
  const { provinceId, districtId } = input
  return (
    <PlaceField
      {...field}
      label={t('shippingForm.subDistrict')}
      name={input.subDistrict}
      id={input.subDistrictId}
      places={addressData?.subDistricts}
      isOffered={(place) => districtId !== null && place.districtId === districtId && place.provinceId === provinceId}
      idOf={(subDistrict) => subDistrict.subDistrictId}
      nameOf={getSubDistrictName}
      emptyMessage={t(districtId === null ? 'shippingForm.selectDistrict' : 'shippingForm.resultNotFound')}
    />
  )
}

interface PlaceFieldProps<Place> {
  readonly label: string
  /** Name of the selected place, in Thai or English. */
  readonly name: AddressPart
  /** ID of the selected place. If the ID is null, the app finds the place by `name`. */
  readonly id: number | null
  /** Undefined while the places are loading. */
  readonly places: readonly Place[] | undefined
  readonly isOffered?: (place: Place) => boolean
  readonly idOf: (place: Place) => number | null
  readonly nameOf: (place: Place, language: Language) => string
  readonly emptyMessage: string
  readonly onChanged: (place: Place) => void
  readonly status?: FormStatus
}

function PlaceField<Place>({
  name,
  id,
  places,
  isOffered = () => true,
  idOf,
  nameOf,
  status,
  ...field
}: PlaceFieldProps<Place>) {
  const { t } = useTranslation()
  const language = useLanguage()
  if (!places) {
    const { label } = field
    const value = name.value ?? ''
    return (
      <ChoiceField
        label={label}
        value={value}
        hint={t('dialog.pleaseWait')}
        isDisabled
        onPress={() => {}}
        testID={`${label}-input`}
      />
    )
  }
  const textOf = (place: Place) => nameOf(place, language)
  const namesOf = (place: Place) => [nameOf(place, 'th'), nameOf(place, 'en')]
  const findChosen = () =>
    places.find((place) => idOf(place) === id) ?? places.find((place) => namesOf(place).includes(name.value ?? ''))
  return (
    <PickerField
      {...field}
      getEntries={() => {
        // A "*" in the name marks an unavailable place.
        const offered = places.filter((place) => isOffered(place) && !textOf(place).includes('*'))
        // `places` is already sorted by the Thai names.
        return language === 'th' ? offered : offered.sort((a, b) => (textOf(a) < textOf(b) ? -1 : 1))
      }}
      chosen={name.value ? findChosen() : undefined}
      savedText={name.value}
      idOf={(place) => String(idOf(place))}
      textOf={textOf}
      matches={(place, search) => namesOf(place).some((text) => text.toLowerCase().includes(search))}
      error={errorToShow(name, status)}
    />
  )
}

interface CountryFieldProps {
  readonly label: string
  readonly value: string
  readonly countryMapping: ReadonlyMap<string, CountryData>
  readonly onChanged: (countryCode: string) => void
}

export function CountryFormWidget({ label, value, countryMapping, onChanged }: CountryFieldProps) {
  const { t } = useTranslation()
  const countries = [...countryMapping]
  return (
    <PickerField
      label={label}
      getEntries={() => countries}
      chosen={countries.find(([code]) => code === value)}
      idOf={([code]) => code}
      textOf={([, { countryName }]) => countryName ?? ''}
      matches={([code, { countryName, locationKey }], search) =>
        locationKey?.toLowerCase() === search ||
        code.toLowerCase().includes(search) ||
        Boolean(countryName?.toLowerCase().includes(search))
      }
      emptyMessage={t('noDataFound')}
      onChanged={([code]) => onChanged(code)}
    />
  )
}
