import { type CareShippingAddress, shippingBody } from '../../../api/care/shipping'
import { shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, loadPage, send } from '../../../api/load_and_send'
import { ShippingAddressRepository } from '../../../api/locations/shipping_address_repository'
import type { ShippingAddressData } from '../../../api/locations/thai_addresses'
import { sendOrCheck } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import type { FormStatus } from '../../../ui/inputs/input'
import {
  addressFromForm,
  editableAddressForm,
  emptyShippingAddressForm,
  type ShippingAddressForm,
  validateAddressForm,
} from '../../../ui/inputs/shipping_address_form'
import { findSubscription, ownCareMemberId } from './own_subscription'

/** `language` selects the language of the place names. */
export class CareSettingEditShippingAddressLoaded extends EventOf<EditShippingAddressBloc, { language: string }> {}
export class CareShippingAddressChanged extends EventOf<EditShippingAddressBloc, { form: ShippingAddressForm }> {}
export class CareShippingAddressUpdateButtonPressed extends EventOf<EditShippingAddressBloc> {}

export type EditShippingAddressState = {
  readonly pageStatus: ApiStatus
  readonly status: FormStatus
  readonly errorMessage: string | null
  /** All provinces, districts and subdistricts of Thailand. */
  readonly addressInfo: ShippingAddressData | null
  readonly shippingAddress: ShippingAddressForm
}

export class EditShippingAddressBloc extends Bloc<EditShippingAddressState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly places = new ShippingAddressRepository(),
  ) {
    super({
      pageStatus: 'initial',
      status: 'pure',
      errorMessage: '',
      addressInfo: null,
      shippingAddress: emptyShippingAddressForm,
    })
    this.on(CareSettingEditShippingAddressLoaded, this.onLoaded, 'restartable')
    this.on(CareShippingAddressChanged, this.onChanged)
    this.on(CareShippingAddressUpdateButtonPressed, this.onUpdateButtonPressed, 'droppable')
  }

  private onLoaded({ language }: CareSettingEditShippingAddressLoaded, emit: Emit<EditShippingAddressState>) {
    return loadPage(emit, async () => {
      const [places, { careMember }] = await Promise.all([
        this.places.getShippingAddress(),
        findSubscription(this.subscriptions),
      ])
      const addressInfo = accepted(places)
      if (!addressInfo) throw new Error('The list of places is missing')
      return { addressInfo, shippingAddress: editableAddressForm(shippingAddressOf(careMember), addressInfo, language) }
    })
  }

  private onChanged({ form }: CareShippingAddressChanged, emit: Emit<EditShippingAddressState>) {
    emit({ shippingAddress: form.status === 'pure' ? form : validateAddressForm(form) })
  }

  private onUpdateButtonPressed(_: CareShippingAddressUpdateButtonPressed, emit: Emit<EditShippingAddressState>) {
    const shippingAddress = validateAddressForm(this.state.shippingAddress)
    emit({ shippingAddress })
    if (shippingAddress.status !== 'valid') return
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
