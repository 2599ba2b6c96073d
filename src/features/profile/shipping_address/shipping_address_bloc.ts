import { accepted, loadPage, send } from '../../../api/load_and_send'
import { type CountryData, LocationRepository } from '../../../api/locations/location_repository'
import { loadPlaces, noPlaces, type PlacesState } from '../../../api/locations/places_state'
import { sendOrCheck, sendOrFind, sendWithRetry } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import type { MarketplaceAddressData } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { Language } from '../../../core/language'
import { userRepository } from '../../../session/user_repository'
import type { FormStatus } from '../../../ui/inputs/input'
import { PhoneInput } from '../../../ui/inputs/inputs'
import {
  emptyShippingAddressFullForm,
  fullAddress,
  initialCountry,
  isThailand,
  type ShippingAddressFullForm,
} from '../../../ui/inputs/shipping_address_full_form'
import { canCheckPlace, identifyPlace } from '../../../ui/inputs/thai_place'
import type { ShippingAddressPageArguments, ShippingAddressPageResult } from '../route_arguments'
import { addressOf, checkForm, formOf, isSameAddress, validateForm } from './saved_address'

/** `language` is the language in which Thai places are shown and saved. */
export class ShippingAddressLoaded extends EventOf<ShippingAddressBloc, { language: Language }> {}
export class ShippingAddressFormChanged extends EventOf<ShippingAddressBloc, { form: ShippingAddressFullForm }> {}
export class ShippingAddressSetAsDefaultChanged extends EventOf<ShippingAddressBloc, { value: boolean }> {}
export class ShippingAddressSaved extends EventOf<ShippingAddressBloc> {}
export class ShippingAddressDeleted extends EventOf<ShippingAddressBloc> {}

export type ShippingAddressState = PlacesState & {
  readonly pageStatus: ApiStatus
  /** The countries to which the shop delivers, by country code. */
  readonly countryMapping: ReadonlyMap<string, CountryData> | null
  readonly addressForm: ShippingAddressFullForm
  readonly setAsDefault: boolean
  readonly status: FormStatus
  readonly failure: 'failedToSave' | 'failedToDelete'
  readonly errorMessage: string | null
  readonly pageResult: ShippingAddressPageResult | null
}

/** False if the app can't check the address yet, because the list of places or countries is missing. */
export const canCheckAddress = ({ addressForm, countryMapping, addressInfo }: ShippingAddressState): boolean =>
  isThailand(addressForm) ? canCheckPlace(addressForm, addressInfo) : countryMapping !== null

/** True if the user has opened a complete address and has not changed it yet. */
export const isUnchanged = ({ addressForm }: ShippingAddressState): boolean =>
  addressForm.status === 'pure' && validateForm(addressForm) === 'valid'

export class ShippingAddressBloc extends Bloc<ShippingAddressState> {
  private readonly saved: MarketplaceAddressData | null
  /** True if the user can't turn off "Set as default", because this address must be the default address. */
  readonly disableSetAsDefault: boolean

  constructor(
    { address, forceSetAsDefault = false }: ShippingAddressPageArguments = {},
    private readonly marketplace = new MarketplaceRepository(),
  ) {
    super({
      pageStatus: 'initial',
      ...noPlaces,
      countryMapping: null,
      addressForm: address ? formOf(address) : emptyShippingAddressFullForm(userRepository.region),
      setAsDefault: address?.isDefault ?? forceSetAsDefault,
      status: 'pure',
      failure: 'failedToSave',
      errorMessage: '',
      pageResult: null,
    })
    this.saved = address ?? null
    this.disableSetAsDefault = (this.id !== null && address?.isDefault === true) || forceSetAsDefault
    this.on(ShippingAddressLoaded, this.onLoaded, 'restartable')
    this.on(ShippingAddressFormChanged, this.onFormChanged)
    this.on(ShippingAddressSetAsDefaultChanged, this.onSetAsDefaultChanged)
    this.on(ShippingAddressSaved, this.onSaved, 'droppable')
    this.on(ShippingAddressDeleted, this.onDeleted, 'droppable')
  }

  get canDelete(): boolean {
    return this.id !== null && !this.disableSetAsDefault
  }

  private get id(): number | null {
    return this.saved?.id ?? null
  }

  private async onLoaded({ language }: ShippingAddressLoaded, emit: Emit<ShippingAddressState>) {
    const places = loadPlaces(emit, (addressInfo) => ({
      addressForm: identifyPlace(this.state.addressForm, addressInfo, language),
    }))
    if (!this.state.countryMapping) await loadPage(emit, () => this.loadCountries())
    await places
  }

  private async loadCountries(): Promise<Partial<ShippingAddressState>> {
    const countryMapping = accepted(await new LocationRepository().getCountries())
    if (!countryMapping) throw new Error('The server returned no countries')
    const { addressForm } = this.state
    return { countryMapping, addressForm: { ...addressForm, country: initialCountry(addressForm, countryMapping) } }
  }

  private onFormChanged({ form }: ShippingAddressFormChanged, emit: Emit<ShippingAddressState>) {
    const isChangedToThailand = isThailand(form) && !isThailand(this.state.addressForm)
    const addressForm = isChangedToThailand ? { ...form, phone: PhoneInput.pure } : form
    emit({ addressForm: { ...addressForm, status: validateForm(addressForm) } })
  }

  private onSetAsDefaultChanged({ value }: ShippingAddressSetAsDefaultChanged, emit: Emit<ShippingAddressState>) {
    if (this.disableSetAsDefault) return
    const { addressForm } = this.state
    emit({ setAsDefault: value, addressForm: { ...addressForm, status: validateForm(addressForm) } })
  }

  private onSaved(_: ShippingAddressSaved, emit: Emit<ShippingAddressState>) {
    if (isUnchanged(this.state)) return
    const addressForm = checkForm(this.state.addressForm)
    emit({ addressForm })
    if (addressForm.status !== 'valid' || !canCheckAddress(this.state)) return
    const save = async () => ({ pageResult: this.resultWith(await this.save(), false) })
    return send<ShippingAddressState>(emit, save, () => ({ failure: 'failedToSave' }))
  }

  private async save(): Promise<number> {
    const address = addressOf(this.state.addressForm, this.state.setAsDefault)
    const { id, marketplace } = this
    if (id === null) return this.create(address)
    await sendWithRetry(async () => accepted(await marketplace.updateShippingAddress(address, id)))
    return id
  }

  /** Returns the ID of the new address. */
  private create(address: MarketplaceAddressData): Promise<number> {
    const create = async () => {
      const created = accepted(await this.marketplace.createShippingAddress(address))
      if (!created) throw new Error('The response does not contain the id of the address')
      return created.id
    }
    const find = async () =>
      accepted(await this.marketplace.getAddresses()).find((saved) => isSameAddress(saved, address))?.id ?? null
    return sendOrFind(create, find)
  }

  private onDeleted(_: ShippingAddressDeleted, emit: Emit<ShippingAddressState>) {
    const { id } = this
    if (id === null) return
    const remove = async () => {
      await sendOrCheck(
        () => this.marketplace.deleteShippingAddress(id),
        async () => accepted(await this.marketplace.getAddresses()).every((saved) => saved.id !== id),
      )
      return { pageResult: this.resultWith(id, true) }
    }
    return send<ShippingAddressState>(emit, remove, () => ({ failure: 'failedToDelete' }))
  }

  private resultWith(id: number, isDeleted: boolean): ShippingAddressPageResult {
    const { addressForm, setAsDefault } = this.state
    return {
      address: fullAddress(addressForm),
      fullName: addressForm.fullname.value ?? '',
      phoneNumber: addressForm.phone.value ?? '',
      country: addressForm.country,
      id,
      isDefault: setAsDefault,
      isDeleted,
    }
  }
}
