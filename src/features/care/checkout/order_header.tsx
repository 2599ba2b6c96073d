import type { CareMemberProfile } from '../../../api/care/registration'
import { CarePackageRedeemStatus } from '../../../ui/packages/care_package_redeem_status'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import { showCareDetailModal } from '../sheets/care_detail_modal'
import { CarePackageDetailCard } from '../summary/care_package_detail_card'
import { CareSubscriptionDetailCard } from '../summary/care_subscription_detail_card'
import type { CarePlan } from './subscription_steps'

interface OrderHeaderProps {
  readonly order: CareSubscriptionPageArguments
  readonly plan: CarePlan
  readonly profile?: CareMemberProfile | null
}

export function OrderHeader({ order, plan, profile }: OrderHeaderProps) {
  const { carePackage, cycle, subscriptionPeriod, detail } = plan
  if (order.activationCode !== undefined) {
    return <CarePackageRedeemStatus carePackage={carePackage} cycle={cycle} showCycle hideSubscriptionPeriod />
  }
  const { detail: about, cycle: plans } = order.selectedPackage
  const showDetail = () =>
    void showCareDetailModal({
      carePackage,
      description: about?.description ?? [],
      price: profile ? null : (plans.at(-1)?.detail?.pricePerCycle ?? 0),
    })
  const offer = {
    package: carePackage,
    cycle,
    pricePerCycle: detail?.pricePerCycle,
    listedPricePerCycle: detail?.listedPricePerCycle,
    onTap: showDetail,
  }
  if (!profile) return <CarePackageDetailCard {...offer} />
  return <CareSubscriptionDetailCard {...offer} profile={profile} subscriptionPeriod={subscriptionPeriod ?? '-'} />
}
