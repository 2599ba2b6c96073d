import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { fullAddress, type MarketplaceAddressData } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import type {
  MarketplaceAddressSelectionPageArguments,
  MarketplaceAddressSelectionPageResult,
} from '../route_arguments'

export class MarketplaceAddressSelectionLoaded extends EventOf<
  MarketplaceAddressSelectionBloc,
  { selectedShippingAddressId?: number }
> {}
export class ShippingAddressDeleted extends EventOf<MarketplaceAddressSelectionBloc, { id: number }> {}

export type MarketplaceAddressSelectionState = LoadState & {
  readonly shippingAddresses: readonly MarketplaceAddressData[]
  readonly selectedShippingAddressId: number | null
}

export class MarketplaceAddressSelectionBloc extends Bloc<MarketplaceAddressSelectionState> {
  private readonly isPickup: boolean
  private readonly keepsRegion: boolean

  constructor(
    {
      selectedShippingAddressId = null,
      shippingAddress,
      keepsRegion = false,
    }: MarketplaceAddressSelectionPageArguments,
    private readonly marketplace = new MarketplaceRepository(),
  ) {
    super({ ...initialLoadState, shippingAddresses: [], selectedShippingAddressId })
    this.isPickup = shippingAddress?.type === 'inStorePickup'
    this.keepsRegion = keepsRegion
    this.on(MarketplaceAddressSelectionLoaded, this.onLoaded, 'restartable')
    this.on(ShippingAddressDeleted, ({ id }, emit) =>
      emit(this.withAddresses(this.state.shippingAddresses.filter((address) => address.id !== id))),
    )
  }

  get resultAfterChanges(): MarketplaceAddressSelectionPageResult | 'noAddress' | undefined {
    const { shippingAddresses, selectedShippingAddressId } = this.state
    const selected = shippingAddresses.find(({ id }) => id === selectedShippingAddressId)
    return (selected && resultOf(selected)) ?? (this.isPickup ? undefined : 'noAddress')
  }

  private onLoaded(
    { selectedShippingAddressId }: MarketplaceAddressSelectionLoaded,
    emit: Emit<MarketplaceAddressSelectionState>,
  ) {
    return load(emit, async () =>
      this.withAddresses(accepted(await this.marketplace.getAddresses()), selectedShippingAddressId),
    )
  }

  /** Returns the state with these addresses. Keeps the selected address if possible. */
  private withAddresses(
    shippingAddresses: readonly MarketplaceAddressData[],
    selectedId = this.state.selectedShippingAddressId,
  ): Partial<MarketplaceAddressSelectionState> {
    const selected = shippingAddresses.find(({ id }) => id === selectedId)
    // An address in another region would change the prices of the shop, so only the customer can select it.
    const candidates = shippingAddresses.filter(
      ({ country }) => this.keepsRegion || userRepository.isCountryMatch(country),
    )
    const fallback = this.isPickup ? undefined : (candidates.find(({ isDefault }) => isDefault) ?? candidates[0])
    return { shippingAddresses, selectedShippingAddressId: (selected ?? fallback)?.id ?? null }
  }
}

export function resultOf(savedAddress: MarketplaceAddressData): MarketplaceAddressSelectionPageResult | undefined {
  const { id, country, fullName, phoneNumber, email } = savedAddress
  if (id === null || !country) return undefined
  return {
    address: fullAddress(savedAddress),
    fullName: fullName ?? '',
    phoneNumber: phoneNumber ?? '',
    country,
    id,
    shippingType: 'delivery',
    email,
  }
}
