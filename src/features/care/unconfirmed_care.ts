import i18next from 'i18next'
import type { Unconfirmed } from '../../api/single_request'
import { carePackageNameText } from '../../session/care_package'
import { showUnconfirmed } from '../../ui/dialogs/unconfirmed_dialog'
import { replaceAll } from '../../ui/navigation/navigation'
import type { CarePurchase } from './care_payment'
import { switchToSubscriber } from './switch_to_subscriber'

/** Asks whether to pay for Care again. If the earlier payment was successful, names the plan and offers the receipt. */
export function showUnconfirmedCare(unconfirmed: Unconfirmed<CarePurchase>, onAgreed: () => unknown): Promise<void> {
  const { careMember, bill } = unconfirmed.result ?? {}
  const t = i18next.t
  const plan = [
    `CARE ${carePackageNameText(bill?.packageName ?? careMember?.packageName)}`,
    bill?.cycleNo && t('unit.month', { count: bill.cycleNo }),
  ]
  const openReceipt = async () => {
    if (!careMember || !bill) return
    await switchToSubscriber(careMember)
    replaceAll('/care-subscription-success', { currentBilling: bill, careMember })
  }
  return showUnconfirmed(unconfirmed, {
    bought: [careMember?.memberProfile?.firstName, plan.filter(Boolean).join(', ')].filter(Boolean).join(': '),
    see: careMember && bill ? { label: t('careSubscriptionPage.seeReceipt'), onPress: openReceipt } : undefined,
    onAgreed,
  })
}
