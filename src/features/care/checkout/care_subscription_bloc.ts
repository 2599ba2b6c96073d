import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, load } from '../../../api/load_and_send'
import { loadPlaces, noPlaces, type PlacesState } from '../../../api/locations/places_state'
import { preloadThaiAddresses, ShippingAddressRepository } from '../../../api/locations/shipping_address_repository'
import type { ShippingAddressData } from '../../../api/locations/thai_addresses'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import {
  addressForm,
  emptyShippingAddressForm,
  type ShippingAddressForm,
  validateAddressForm,
} from '../../../ui/inputs/shipping_address_form'
import { canCheckPlace, identifyPlace } from '../../../ui/inputs/thai_place'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import {
  canOpen,
  findPlan,
  findPreselected,
  getDisableStatus,
  hasVoucher,
  type SubscriptionPage,
  sortForSelection,
} from './subscription_steps'

export class CareSubscriptionPageLoaded extends EventOf<CareSubscriptionBloc> {}
export class ProfileSelected extends EventOf<CareSubscriptionBloc, { profile: CareMemberProfile }> {}
export class CareShippingAddressPageLoaded extends EventOf<CareSubscriptionBloc> {}
export class CareShippingAddressChanged extends EventOf<CareSubscriptionBloc, { form: ShippingAddressForm }> {}
export class CarePackageChanged extends EventOf<CareSubscriptionBloc> {}
export class CareSubscriptionGoPage extends EventOf<CareSubscriptionBloc, { page: SubscriptionPage }> {}

export type CareSubscriptionState = PlacesState & {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly profiles: readonly CareMemberProfile[]
  readonly selectedProfile: CareMemberProfile | null
  readonly page: SubscriptionPage
  /** On this step, the back button closes the checkout. */
  readonly firstPage: SubscriptionPage
  readonly addressStatus: ApiStatus
  readonly shippingAddress: ShippingAddressForm
}

const emptyAddress = {
  addressStatus: 'initial',
  shippingAddress: emptyShippingAddressForm,
} as const

/** False until the saved address has loaded and the app can check it against the list of places. */
export const isAddressReady = ({ addressStatus, shippingAddress, addressInfo }: CareSubscriptionState): boolean =>
  addressStatus === 'success' && canCheckPlace(shippingAddress, addressInfo)

/** Handles the profile, the shipping address and the current step of the checkout. */
export class CareSubscriptionBloc extends Bloc<CareSubscriptionState> {
  constructor(
    private readonly order: CareSubscriptionPageArguments,
    private readonly care = new CareRepository(),
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly places = new ShippingAddressRepository(),
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      profiles: [],
      selectedProfile: null,
      page: 'selectProfile',
      firstPage: 'selectProfile',
      ...noPlaces,
      ...emptyAddress,
    })
    this.on(CareSubscriptionPageLoaded, this.onPageLoaded, 'restartable')
    this.on(ProfileSelected, this.onProfileSelected)
    this.on(CareShippingAddressPageLoaded, this.onShippingAddressPageLoaded, 'restartable')
    this.on(CareShippingAddressChanged, this.onShippingAddressChanged)
    this.on(CareSubscriptionGoPage, this.onGoPage)
    this.on(CarePackageChanged, () => {})
  }

  private onPageLoaded(_: CareSubscriptionPageLoaded, emit: Emit<CareSubscriptionState>) {
    preloadThaiAddresses()
    return load(emit, async (): Promise<Partial<CareSubscriptionState>> => {
      if (!findPlan(this.order)) throw new Error('The plan is not for sale')
      const allProfiles = accepted(await this.care.getCareMemberProfiles())
      const { selectedProfileId, forceCheckout, address } = this.order
      const selectedProfile = findPreselected(allProfiles, selectedProfileId ?? userRepository.profileId)
      emit({
        profiles: sortForSelection(allProfiles, selectedProfile, hasVoucher(this.order)),
        selectedProfile,
        ...emptyAddress,
      })
      if (!selectedProfile) return {}

      const addressFromLink = forceCheckout && address ? validateAddressForm(addressForm(address)) : null
      if (addressFromLink?.status === 'valid')
        return { page: 'payment', firstPage: 'payment', shippingAddress: addressFromLink }
      this.add(new CareShippingAddressPageLoaded())
      if (forceCheckout) return { page: 'shipping', firstPage: 'shipping' }
      const isOnlyChoice = allProfiles.length === 1 && !selectedProfile.currentPackage
      return { page: isOnlyChoice ? 'shipping' : 'selectProfile' }
    })
  }

  private onProfileSelected({ profile }: ProfileSelected, emit: Emit<CareSubscriptionState>) {
    const isOtherProfile = profile.profileId !== this.state.selectedProfile?.profileId
    if (!isOtherProfile || getDisableStatus(profile, hasVoucher(this.order)) !== null) return
    emit({ selectedProfile: profile, ...emptyAddress })
    // Preload the address for the next step.
    this.add(new CareShippingAddressPageLoaded())
  }

  /** Loads what is missing. Keeps the changes of the customer. */
  private async onShippingAddressPageLoaded(_: CareShippingAddressPageLoaded, emit: Emit<CareSubscriptionState>) {
    const loadAddress = async () => {
      if (this.state.addressStatus === 'success') return
      emit({ addressStatus: 'inProgress' })
      const saved = await this.findSavedAddress()
      const form = saved ? addressForm(saved) : this.state.shippingAddress
      emit({ addressStatus: 'success', shippingAddress: identifyPlace(form, this.state.addressInfo) })
    }
    const identify = (places: ShippingAddressData) => ({
      shippingAddress: identifyPlace(this.state.shippingAddress, places),
    })
    await Promise.all([loadAddress(), loadPlaces(emit, identify, this.places)])
  }

  /** Returns the address from the link that opened the checkout, or the address of the profile's subscription. */
  private async findSavedAddress(): Promise<CareShippingAddress | null> {
    const { profileId, careMemberId } = this.state.selectedProfile ?? {}
    const { address, selectedProfileId } = this.order
    if (address && profileId === selectedProfileId) return address
    if (!careMemberId) return null
    // If this fails, the customer can enter the address.
    const reply = await attempt(() => this.subscriptions.getSubscription(careMemberId))
    const careMember = reply?.data?.careMember
    return careMember ? shippingAddressOf(careMember) : null
  }

  private onShippingAddressChanged({ form }: CareShippingAddressChanged, emit: Emit<CareSubscriptionState>) {
    emit({ shippingAddress: form.status === 'pure' ? form : validateAddressForm(form) })
  }

  private onGoPage({ page }: CareSubscriptionGoPage, emit: Emit<CareSubscriptionState>) {
    const { page: from, shippingAddress } = this.state
    if (from === 'shipping' && page === 'payment' && isAddressReady(this.state)) {
      emit({ shippingAddress: validateAddressForm(shippingAddress) })
    }
    if (!canOpen(page, this.state)) return
    emit({ page })
  }
}
