import { accepted, loadPage, send } from '../../../api/load_and_send'
import { type CountryData, LocationRepository } from '../../../api/locations/location_repository'
import { ShippingAddressRepository } from '../../../api/locations/shipping_address_repository'
import type { ShippingAddressData } from '../../../api/locations/thai_addresses'
import { sendAgainIfLost, sendOrCheck } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import type { MarketplaceAddressData } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { done, SingleRequest } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import type { FormStatus } from '../../../ui/inputs/input'
import { PhoneInput } from '../../../ui/inputs/inputs'
import {
  emptyShippingAddressFullForm,
  fullAddress,
  isThailand,
  type ShippingAddressFullForm,
} from '../../../ui/inputs/shipping_address_full_form'
import type { ShippingAddressPageArguments, ShippingAddressPageResult } from '../route_arguments'
import { addressOf, checkForm, formOf, isSameAddress, validateForm } from './saved_address'

/** The names of Thai places are shown, and saved, in this language. */
export class ShippingAddressLoaded extends EventOf<ShippingAddressBloc, { language: string }> {}
export class ShippingAddressFormChanged extends EventOf<ShippingAddressBloc, { form: ShippingAddressFullForm }> {}
export class ShippingAddressSetAsDefaultChanged extends EventOf<ShippingAddressBloc, { value: boolean }> {}
export class ShippingAddressSaved extends EventOf<ShippingAddressBloc> {}
export class ShippingAddressDeleted extends EventOf<ShippingAddressBloc> {}

export type ShippingAddressState = {
  readonly pageStatus: ApiStatus
  /** All places in Thailand. */
  readonly addressInfo: ShippingAddressData | null
  /** To where the shop delivers, by country code. */
  readonly countryMapping: ReadonlyMap<string, CountryData> | null
  /** Has its own status, which says whether it can be saved. */
  readonly addressForm: ShippingAddressFullForm
  readonly setAsDefault: boolean
  /** How far the saving is, or the deleting. */
  readonly status: FormStatus
  readonly failure: 'failedToSave' | 'failedToDelete'
  readonly errorMessage: string | null
  /** What to tell whoever has opened the editor. */
  readonly pageResult: ShippingAddressPageResult | null
}

/** Edits a delivery address of the shop, or makes a new one. */
export class ShippingAddressBloc extends Bloc<ShippingAddressState> {
  private readonly saved: MarketplaceAddressData | null
  /** Somebody with addresses has a default one, which changes only when another takes its place. */
  readonly disableSetAsDefault: boolean
  /** The new address as it was sent so far: it may have been corrected since. */
  private readonly drafts: MarketplaceAddressData[] = []

  constructor(
    { address, forceSetAsDefault = false }: ShippingAddressPageArguments = {},
    private readonly marketplace = new MarketplaceRepository(),
  ) {
    super({
      pageStatus: 'initial',
      addressInfo: null,
      countryMapping: null,
      addressForm: emptyShippingAddressFullForm(userRepository.region),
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

  private onLoaded({ language }: ShippingAddressLoaded, emit: Emit<ShippingAddressState>) {
    return loadPage(emit, async () => {
      const [places, countries] = await Promise.all([
        new ShippingAddressRepository().getShippingAddress(),
        new LocationRepository().getCountries(),
      ])
      const addressInfo = accepted(places)
      const countryMapping = accepted(countries)
      if (!addressInfo || !countryMapping) throw new Error('There is nowhere to deliver to')
      const addressForm = this.saved ? formOf(this.saved, addressInfo, language) : this.state.addressForm
      return { addressInfo, countryMapping, addressForm }
    })
  }

  private onFormChanged({ form }: ShippingAddressFormChanged, emit: Emit<ShippingAddressState>) {
    const hasComeHome = isThailand(form) && !isThailand(this.state.addressForm)
    const addressForm = hasComeHome ? { ...form, phone: PhoneInput.pure } : form
    emit({ addressForm: { ...addressForm, status: validateForm(addressForm) } })
  }

  private onSetAsDefaultChanged({ value }: ShippingAddressSetAsDefaultChanged, emit: Emit<ShippingAddressState>) {
    if (this.disableSetAsDefault) return
    const { addressForm } = this.state
    emit({ setAsDefault: value, addressForm: { ...addressForm, status: validateForm(addressForm) } })
  }

  private onSaved(_: ShippingAddressSaved, emit: Emit<ShippingAddressState>) {
    const addressForm = checkForm(this.state.addressForm)
    emit({ addressForm })
    if (addressForm.status !== 'valid') return
    const save = async () => ({ pageResult: this.resultWith(await this.save(), false) })
    return send<ShippingAddressState>(emit, save, () => ({ failure: 'failedToSave' }))
  }

  /** Resolves to the id under which the shop keeps the address. */
  private async save(): Promise<number> {
    const address = addressOf(this.state.addressForm, this.state.setAsDefault)
    const made = this.id === null ? await this.create(address) : null
    const id = made ? made.id : this.id
    if (id === null) throw new Error('The shop does not say where it keeps the address')
    if (!made || !isSameAddress(made, address)) {
      await sendAgainIfLost(async () => accepted(await this.marketplace.updateShippingAddress(address, id)))
    }
    return id
  }

  /** Resolves to the address as it was created first, if it has been corrected since. */
  private async create(address: MarketplaceAddressData): Promise<MarketplaceAddressData> {
    this.drafts.push(address)
    const request = new SingleRequest<MarketplaceAddressData>(
      'address',
      async () => accepted(await this.marketplace.getAddresses()).map((saved) => done(saved, saved.id)),
      { isWanted: (saved) => this.drafts.some((draft) => isSameAddress(saved, draft)), page: this },
    )
    const { result } = await request.run(async () => {
      const made = accepted(await this.marketplace.createShippingAddress(address))
      if (!made) throw new Error('The response does not contain the id of the address')
      return done({ ...address, id: made.id })
    })
    return result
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
