import type { CarePackageCycle } from '../../../api/care/package_catalog'
import type { CareMemberProfile } from '../../../api/care/registration'
import { type CarePackage, carePackages } from '../../../session/care_package'
import type { ShippingAddressForm } from '../../../ui/inputs/shipping_address_form'
import type { CareSubscriptionPageArguments } from '../route_arguments'

export const subscriptionPages = ['selectProfile', 'shipping', 'payment'] as const
export type SubscriptionPage = (typeof subscriptionPages)[number]

/** `upgradeNow` starts immediately. `upgradeNextBilling` and `downgrade` start with the next bill. */
export type CareSubscriptionAction = 'buy' | 'upgradeNow' | 'upgradeNextBilling' | 'downgrade'

export const hasVoucher = ({ activationCode }: CareSubscriptionPageArguments): boolean => Boolean(activationCode)

export function findPlan(order: CareSubscriptionPageArguments): CarePlan | null {
  const { selectedPackage, selectedCycle } = order
  const { name: carePackage, cycle: plans } = selectedPackage
  const plan = plans.find(({ cycle }) => cycle === selectedCycle)
  const isForSale = plan !== undefined
  if (!carePackage || !(isForSale || hasVoucher(order))) return null
  return { price: null, subscriptionPeriod: null, detail: null, ...plan, carePackage, cycle: selectedCycle }
}

export type CarePlan = Omit<CarePackageCycle, 'cycle'> & {
  readonly carePackage: CarePackage
  /** Number of months that one payment covers. */
  readonly cycle: number
}

/**
 * Returns null if the profile can subscribe now, or change its subscription. Vouchers can't change subscriptions.
 */
export function getDisableStatus(
  {
    canPurchaseNewSubscription,
    currentPackage,
    isConsultComplete,
    isSubscriptionActive,
    remainCycle,
  }: CareMemberProfile,
  isForVoucher: boolean,
): 'notAvailable' | 'requiredConsultation' | 'requiredRenewal' | 'alreadySubscribed' | null {
  if (!canPurchaseNewSubscription) return 'notAvailable'
  if (currentPackage && isConsultComplete === false) return 'requiredConsultation'
  if (currentPackage && !isSubscriptionActive && remainCycle !== 0) return 'requiredRenewal'
  return isSubscriptionActive && isForVoucher ? 'alreadySubscribed' : null
}

/** Never preselects a subscriber. A customer who orders for a relative could change their own plan by mistake. */
export function findPreselected(profiles: readonly CareMemberProfile[], profileId: number | null) {
  const profile = profiles.find((candidate) => candidate.profileId !== null && candidate.profileId === profileId)
  if (!profile || profile.isSubscriptionActive || profile.isConsultComplete === false) return null
  return getDisableStatus(profile, false) === null ? profile : null
}

export function sortForSelection(
  profiles: readonly CareMemberProfile[],
  selected: CareMemberProfile | null,
  isForVoucher: boolean,
) {
  const rankOf = (profile: CareMemberProfile) =>
    profile === selected ? 0 : getDisableStatus(profile, isForVoucher) === null ? 1 : 2
  return [...profiles].sort((a, b) => rankOf(a) - rankOf(b))
}

export function actionFor(
  profile: CareMemberProfile,
  { carePackage, cycle }: Pick<CarePlan, 'carePackage' | 'cycle'>,
): CareSubscriptionAction {
  const { currentPackage, isSubscriptionActive, cycleNo, remainCycle } = profile
  if (!currentPackage || !isSubscriptionActive) return 'buy'
  const levels = carePackages.indexOf(carePackage) - carePackages.indexOf(currentPackage)
  if (levels < 0) return 'downgrade'
  return levels > 0 && cycle === cycleNo && remainCycle !== 0 ? 'upgradeNow' : 'upgradeNextBilling'
}

interface Progress {
  readonly selectedProfile: CareMemberProfile | null
  readonly shippingAddress: Pick<ShippingAddressForm, 'status'>
}

export function canOpen(page: SubscriptionPage, { selectedProfile, shippingAddress }: Progress): boolean {
  if (page === 'selectProfile') return true
  return selectedProfile !== null && (page === 'shipping' || shippingAddress.status === 'valid')
}

export const pageBefore = (page: SubscriptionPage): SubscriptionPage | undefined =>
  subscriptionPages[subscriptionPages.indexOf(page) - 1]
