import { accepted, type LoadState, load, notLoaded } from '../../../api/load_and_send'
import { fullAddress, type MarketplaceAddressData } from '../../../api/shop/address'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type {
  MarketplaceAddressSelectionPageArguments,
  MarketplaceAddressSelectionPageResult,
} from '../route_arguments'

/** The address with this id is marked, such as one that is new. */
export class MarketplaceAddressSelectionLoaded extends EventOf<
  MarketplaceAddressSelectionBloc,
  { selectedShippingAddressId?: number }
> {}
export class ShippingAddressDeleted extends EventOf<MarketplaceAddressSelectionBloc, { id: number }> {}

export type MarketplaceAddressSelectionState = LoadState & {
  readonly shippingAddresses: readonly MarketplaceAddressData[]
  /** Where the order goes now. None is marked when it is collected at a branch. */
  readonly selectedShippingAddressId: number | null
}

/** The saved addresses to which an order can go. */
export class MarketplaceAddressSelectionBloc extends Bloc<MarketplaceAddressSelectionState> {
  private readonly isPickup: boolean

  constructor(
    { selectedShippingAddressId = null, shippingAddress }: MarketplaceAddressSelectionPageArguments,
    private readonly marketplace = new MarketplaceRepository(),
  ) {
    super({ ...notLoaded, shippingAddresses: [], selectedShippingAddressId })
    this.isPickup = shippingAddress?.type === 'inStorePickup'
    this.on(MarketplaceAddressSelectionLoaded, this.onLoaded, 'restartable')
    this.on(ShippingAddressDeleted, ({ id }, emit) =>
      emit(this.withAddresses(this.state.shippingAddresses.filter((saved) => saved.id !== id))),
    )
  }

  /** What the order has to know once the addresses have changed; undefined: nothing. */
  get outcome(): MarketplaceAddressSelectionPageResult | 'noAddress' | undefined {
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

  /** Where the marked address is gone, the default one takes its place. */
  private withAddresses(
    shippingAddresses: readonly MarketplaceAddressData[],
    wanted = this.state.selectedShippingAddressId,
  ): Partial<MarketplaceAddressSelectionState> {
    const marked = shippingAddresses.find(({ id }) => id === wanted)
    const other = this.isPickup
      ? undefined
      : (shippingAddresses.find(({ isDefault }) => isDefault) ?? shippingAddresses[0])
    return { shippingAddresses, selectedShippingAddressId: (marked ?? other)?.id ?? null }
  }
}

/** The order goes there; undefined as long as the address lacks its country. */
export function resultOf(saved: MarketplaceAddressData): MarketplaceAddressSelectionPageResult | undefined {
  const { id, country, fullName, phoneNumber, email } = saved
  if (id === null || !country) return undefined
  return {
    address: fullAddress(saved),
    fullName: fullName ?? '',
    phoneNumber: phoneNumber ?? '',
    country,
    id,
    shippingType: 'delivery',
    email,
  }
}
