import { accepted, loadPage, send } from '../../api/load_and_send'
import { sendOrFind } from '../../api/lost_response'
import type { ApiStatus } from '../../api/reply'
import type { CreatePickupAddress, PickupAddress, PickupContact } from '../../api/shop/address'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { deepEqual } from '../../core/deep_equal'
import { type FormStatus, type Input, statusOf } from '../inputs/input'
import { Email, Fullname, PhoneInput } from '../inputs/inputs'

export class PickupAddressesFetched extends EventOf<InStorePickupBloc> {}
export class InStorePickupFormChanged extends EventOf<InStorePickupBloc, { form: Partial<InStorePickupForm> }> {}
export class SelectedPickupAddress extends EventOf<InStorePickupBloc, { pickupAddressId: number | null }> {}
export class InStorePickupFormSaved extends EventOf<InStorePickupBloc> {}

export interface InStorePickupForm {
  readonly fullname: Input<string | null>
  readonly email: Input<string | null>
  readonly phone: Input<string | null>
}

export type InStorePickupState = InStorePickupForm & {
  /** Loading status of `pickupAddresses`. */
  readonly pageStatus: ApiStatus
  readonly pickupAddresses: readonly PickupAddress[]
  /** ID of the selected branch. */
  readonly pickupAddressId: number | null
  readonly status: FormStatus
  readonly errorMessage: string | null
  /** Null until the server has saved the form. */
  readonly selectedPickupAddress: PickupDestination | null
}

export interface PickupDestination extends PickupContact {
  /** ID of the saved contact. */
  readonly id: number
  readonly address: string
  readonly country: 'th'
  readonly shippingType: 'inStorePickup'
}

interface CurrentDestination extends Partial<Nullable<PickupContact>> {
  readonly address?: string | null
}
type Nullable<Values> = { readonly [Name in keyof Values]: Values[Name] | null }

export class InStorePickupBloc extends Bloc<InStorePickupState> {
  private readonly initialAddress: string | null

  constructor(
    { fullName, email, phoneNumber, address }: CurrentDestination = {},
    private readonly marketplace = new MarketplaceRepository(),
  ) {
    super({
      fullname: fullName ? Fullname.dirty(fullName) : Fullname.pure,
      email: email ? Email.dirty(email) : Email.pure,
      phone: phoneNumber ? PhoneInput.dirty(phoneNumber) : PhoneInput.pure,
      pageStatus: 'initial',
      pickupAddresses: [],
      pickupAddressId: null,
      status: 'pure',
      errorMessage: '',
      selectedPickupAddress: null,
    })
    this.initialAddress = address ?? null
    this.on(PickupAddressesFetched, this.onFetched, 'restartable')
    this.on(InStorePickupFormChanged, ({ form }, emit) => emit(form))
    this.on(SelectedPickupAddress, ({ pickupAddressId }, emit) => {
      if (pickupAddressId !== null) emit({ pickupAddressId })
    })
    this.on(InStorePickupFormSaved, this.onSaved, 'droppable')
  }

  private onFetched(_: PickupAddressesFetched, emit: Emit<InStorePickupState>) {
    return loadPage(emit, async () => {
      const pickupAddresses = accepted(await this.marketplace.getPickupAddresses())
      const initialBranch = pickupAddresses.find((branch) => isAddressOf(branch, this.initialAddress))
      return { pickupAddresses, pickupAddressId: this.state.pickupAddressId ?? initialBranch?.pickupAddressId ?? null }
    })
  }

  private onSaved(_: InStorePickupFormSaved, emit: Emit<InStorePickupState>) {
    const { fullname, email, phone, pickupAddressId } = this.state
    if (pickupAddressId === null || statusOf(fullname, email, phone) !== 'valid') {
      return emit({
        status: 'invalid',
        fullname: { ...fullname, isPure: false },
        email: { ...email, isPure: false },
        phone: { ...phone, isPure: false },
      })
    }
    const contact = { fullName: fullname.value ?? '', email: email.value ?? '', phoneNumber: phone.value ?? '' }
    return send(emit, async () => {
      const branch = this.state.pickupAddresses.find((item) => item.pickupAddressId === pickupAddressId)
      const hasSameContent = ({ address, fullName, email, phoneNumber }: SavedContact) =>
        deepEqual({ fullName, email, phoneNumber }, contact) && isAddressOf(branch, address)
      const save = async (): Promise<SavedContact> => {
        const saved = accepted(await this.marketplace.updatePickupAddressToCart(contact, pickupAddressId))
        if (saved?.id == null) throw new Error('The response does not contain the id of the contact')
        return saved
      }
      const find = async () => accepted(await this.marketplace.getPickupContacts()).find(hasSameContent) ?? null
      const result = await sendOrFind(save, find)
      return { selectedPickupAddress: { ...destinationOf(result), id: result.id ?? 0 } }
    })
  }
}

type SavedContact = Pick<CreatePickupAddress, 'id' | 'address' | 'fullName' | 'phoneNumber' | 'email'>

/** The address of a branch starts with the Thai name of the branch and a comma. */
function isAddressOf(branch: PickupAddress | undefined, address: string | null): boolean {
  const name = branch?.addressName?.th
  return Boolean(name) && `${address},`.startsWith(`${name},`)
}

const destinationOf = ({ address, fullName, phoneNumber, email }: SavedContact) =>
  ({
    address: address ?? '',
    fullName: fullName ?? '',
    phoneNumber: phoneNumber ?? '',
    email: email ?? '',
    country: 'th',
    shippingType: 'inStorePickup',
  }) as const
