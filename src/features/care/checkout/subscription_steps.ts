import type { CarePackageCycle } from '../../../api/care/package_catalogue'
import type { CareMemberProfile } from '../../../api/care/registration'
import { type CarePackage, carePackages } from '../../../session/care_package'
import type { ShippingAddressForm } from '../../../ui/inputs/shipping_address_form'
import type { CareSubscriptionPageArguments } from '../route_arguments'

/** The steps of the checkout, in order. */
export const subscriptionPages = ['selectProfile', 'shipping', 'payment'] as const
export type SubscriptionPage = (typeof subscriptionPages)[number]

/** What a checkout does: sell a new subscription, or change one that runs, at once or from the next bill on. */
export type CareSubscriptionAction = 'buy' | 'upgradeNow' | 'upgradeNextBilling' | 'downgrade'

/**
 * The plan that is bought; null when it is not on offer. A voucher can be good for a number of months that nobody can
 * buy.
 */
export function findPlan({
  selectedPackage,
  selectedCycle,
  activationCode,
}: CareSubscriptionPageArguments): CarePlan | null {
  const { name: carePackage, cycle: plans } = selectedPackage
  const plan = plans.find(({ cycle }) => cycle === selectedCycle)
  if (!carePackage || !(plan || activationCode)) return null
  return { price: null, subscriptionPeriod: null, detail: null, ...plan, carePackage, cycle: selectedCycle }
}
export type CarePlan = Omit<CarePackageCycle, 'cycle'> & {
  readonly carePackage: CarePackage
  /** How many months are bought at once. */
  readonly cycle: number
}

/** Why somebody can't subscribe now; null: nothing is in the way. */
export function getDisableStatus({
  canPurchaseNewSubscription,
  currentPackage,
  isConsultComplete,
  isSubscriptionActive,
  remainCycle,
}: CareMemberProfile): 'notAvailable' | 'requiredConsultation' | 'requiredRenewal' | 'alreadySubscribed' | null {
  if (!canPurchaseNewSubscription) return 'notAvailable'
  if (currentPackage && isConsultComplete === false) return 'requiredConsultation'
  if (currentPackage && !isSubscriptionActive && remainCycle !== 0) return 'requiredRenewal'
  return isSubscriptionActive ? 'alreadySubscribed' : null
}

/** Who subscribes when the checkout opens; the person may still choose somebody else. */
export function findPreselected(profiles: readonly CareMemberProfile[], profileId: number | null) {
  const profile = profiles.find((one) => one.profileId !== null && one.profileId === profileId)
  return profile && getDisableStatus(profile) === null && profile.isConsultComplete !== false ? profile : null
}

/** Who can subscribe comes first, the one who is chosen before all. */
export function inOrderOfChoice(profiles: readonly CareMemberProfile[], chosen: CareMemberProfile | null) {
  const placeOf = (profile: CareMemberProfile) => (profile === chosen ? 0 : getDisableStatus(profile) === null ? 1 : 2)
  return [...profiles].sort((a, b) => placeOf(a) - placeOf(b))
}

export function actionFor(
  profile: CareMemberProfile,
  { carePackage, cycle }: Pick<CarePlan, 'carePackage' | 'cycle'>,
): CareSubscriptionAction {
  const { currentPackage, isSubscriptionActive, cycleNo, remainCycle } = profile
  if (!currentPackage || !isSubscriptionActive) return 'buy'
  const step = carePackages.indexOf(carePackage) - carePackages.indexOf(currentPackage)
  if (step < 0) return 'downgrade'
  // Only months that are paid, and have not begun, can be had in a higher package.
  return step > 0 && cycle === cycleNo && remainCycle !== 0 ? 'upgradeNow' : 'upgradeNextBilling'
}

interface Progress {
  readonly selectedProfile: CareMemberProfile | null
  /** Valid only once this person has passed the step. */
  readonly shippingAddress: Pick<ShippingAddressForm, 'status'>
}

/** Nobody pays before it is known who gets what, and where. */
export function canOpen(page: SubscriptionPage, { selectedProfile, shippingAddress }: Progress): boolean {
  if (page === 'selectProfile') return true
  return selectedProfile !== null && (page === 'shipping' || shippingAddress.status === 'valid')
}

export const pageBefore = (page: SubscriptionPage): SubscriptionPage | undefined =>
  subscriptionPages[subscriptionPages.indexOf(page) - 1]
