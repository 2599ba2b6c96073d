import { type CareShippingAddress, shippingBody } from '../../../api/care/shipping'
import { shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { loadPage, send } from '../../../api/load_and_send'
import { loadPlaces, noPlaces, type PlacesState } from '../../../api/locations/places_state'
import { ShippingAddressRepository } from '../../../api/locations/shipping_address_repository'
import type { ShippingAddressData } from '../../../api/locations/thai_addresses'
import { sendOrCheck } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import type { FormStatus } from '../../../ui/inputs/input'
import {
  addressForm,
  addressFromForm,
  emptyShippingAddressForm,
  type ShippingAddressForm,
  validateAddressForm,
} from '../../../ui/inputs/shipping_address_form'
import { canCheckPlace, identifyPlace } from '../../../ui/inputs/thai_place'
import { findSubscription, ownCareMemberId } from './own_subscription'

export class CareSettingEditShippingAddressLoaded extends EventOf<EditShippingAddressBloc> {}
export class CareShippingAddressChanged extends EventOf<EditShippingAddressBloc, { form: ShippingAddressForm }> {}
export class CareShippingAddressUpdateButtonPressed extends EventOf<EditShippingAddressBloc> {}

export type EditShippingAddressState = PlacesState & {
  readonly pageStatus: ApiStatus
  readonly status: FormStatus
  readonly errorMessage: string | null
  readonly shippingAddress: ShippingAddressForm
}

/** False if the app can't check the saved address yet, because the list of places is missing. */
export const canCheckAddress = ({ shippingAddress, addressInfo }: EditShippingAddressState): boolean =>
  canCheckPlace(shippingAddress, addressInfo)

export class EditShippingAddressBloc extends Bloc<EditShippingAddressState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly places = new ShippingAddressRepository(),
  ) {
    super({
      pageStatus: 'initial',
      status: 'pure',
      errorMessage: '',
      ...noPlaces,
      shippingAddress: emptyShippingAddressForm,
    })
    this.on(CareSettingEditShippingAddressLoaded, this.onLoaded, 'restartable')
    this.on(CareShippingAddressChanged, this.onChanged)
    this.on(CareShippingAddressUpdateButtonPressed, this.onUpdateButtonPressed, 'droppable')
  }

  /** Loads what is missing. Keeps the changes of the user. */
  private async onLoaded(_: CareSettingEditShippingAddressLoaded, emit: Emit<EditShippingAddressState>) {
    const page =
      this.state.pageStatus !== 'success' &&
      loadPage(emit, async () => {
        const form = addressForm(shippingAddressOf((await findSubscription(this.subscriptions)).careMember))
        return { shippingAddress: identifyPlace(form, this.state.addressInfo) }
      })
    const identify = (places: ShippingAddressData) => ({
      shippingAddress: identifyPlace(this.state.shippingAddress, places),
    })
    await Promise.all([page, loadPlaces(emit, identify, this.places)])
  }

  private onChanged({ form }: CareShippingAddressChanged, emit: Emit<EditShippingAddressState>) {
    emit({ shippingAddress: form.status === 'pure' ? form : validateAddressForm(form) })
  }

  private onUpdateButtonPressed(_: CareShippingAddressUpdateButtonPressed, emit: Emit<EditShippingAddressState>) {
    const shippingAddress = validateAddressForm(this.state.shippingAddress)
    emit({ shippingAddress })
    if (shippingAddress.status !== 'valid' || !canCheckAddress(this.state)) return
    return send(emit, () => this.save(addressFromForm(shippingAddress)))
  }

  private save(address: CareShippingAddress): Promise<void> {
    return sendOrCheck(
      () => this.subscriptions.updateShippingAddress(ownCareMemberId(), address),
      async () => {
        const saved = shippingAddressOf((await findSubscription(this.subscriptions)).careMember)
        return deepEqual(shippingBody(saved), shippingBody(address))
      },
    )
  }
}
