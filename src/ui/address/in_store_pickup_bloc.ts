import { accepted, loadPage, send } from '../../api/load_and_send'
import type { ApiStatus } from '../../api/reply'
import type { CreatePickupAddress, PickupAddress } from '../../api/shop/address'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { type FormStatus, type Input, statusOf } from '../inputs/input'
import { Email, Fullname, PhoneInput } from '../inputs/inputs'

export class PickupAddressesFetched extends EventOf<InStorePickupBloc> {}
export class InStorePickupFormChanged extends EventOf<InStorePickupBloc, { form: Partial<InStorePickupForm> }> {}
export class SelectedPickupAddress extends EventOf<InStorePickupBloc, { pickupAddressId: number | null }> {}
export class InStorePickupFormSaved extends EventOf<InStorePickupBloc> {}

/** Whom the branch asks for. */
export interface InStorePickupForm {
  readonly fullname: Input<string | null>
  readonly email: Input<string | null>
  readonly phone: Input<string | null>
}

export type InStorePickupState = InStorePickupForm & {
  /** How far the branches are. */
  readonly pageStatus: ApiStatus
  readonly pickupAddresses: readonly PickupAddress[]
  /** The chosen branch. */
  readonly pickupAddressId: number | null
  readonly status: FormStatus
  readonly errorMessage: string
  /** What the shop has kept. */
  readonly selectedPickupAddress: CreatePickupAddress | null
}

/** The choice of a branch at which an order is collected, and by whom. */
export class InStorePickupBloc extends Bloc<InStorePickupState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({
      fullname: Fullname.pure,
      email: Email.pure,
      phone: PhoneInput.pure,
      pageStatus: 'initial',
      pickupAddresses: [],
      pickupAddressId: null,
      status: 'pure',
      errorMessage: '',
      selectedPickupAddress: null,
    })
    this.on(PickupAddressesFetched, this.onFetched, 'restartable')
    this.on(InStorePickupFormChanged, ({ form }, emit) => emit(form))
    this.on(SelectedPickupAddress, ({ pickupAddressId }, emit) => emit({ pickupAddressId }))
    this.on(InStorePickupFormSaved, this.onSaved, 'droppable')
  }

  private onFetched(_: PickupAddressesFetched, emit: Emit<InStorePickupState>) {
    return loadPage(emit, async () => ({ pickupAddresses: accepted(await this.marketplace.getPickupAddresses()) }))
  }

  private onSaved(_: InStorePickupFormSaved, emit: Emit<InStorePickupState>) {
    const { fullname, email, phone, pickupAddressId } = this.state
    if (!canSavePickup(this.state) || pickupAddressId === null) return
    const contact = { fullName: fullname.value ?? '', email: email.value ?? '', phoneNumber: phone.value ?? '' }
    return send(emit, async () => {
      const kept = accepted(await this.marketplace.updatePickupAddressToCart(contact, pickupAddressId))
      if (!kept) throw new Error('The shop does not say where it keeps the contact')
      return { selectedPickupAddress: kept }
    })
  }
}

export function canSavePickup({ fullname, email, phone, pickupAddressId }: InStorePickupState): boolean {
  return pickupAddressId !== null && statusOf(fullname, email, phone) === 'valid'
}
