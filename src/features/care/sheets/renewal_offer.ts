import i18next from 'i18next'
import { numberFormat } from '../../../core/number_format'
import type { ServerDate } from '../../../core/server_date'
import { dateInFull } from '../../../ui/formats'
import { getSubscriptionPeriod } from '../subscription_period'
import { showRenewConfirmationModal } from './renew_confirmation_modal'

interface RenewalOffer {
  /** Number of months that one payment covers. */
  readonly cycle: number | null
  readonly totalAmount: number | null
  readonly nextBillingDate: ServerDate | null
  readonly isRecurring: boolean | null
  readonly textButton?: string | null
  readonly onPressed: (close: () => void) => void
}

export function showRenewalOffer({
  cycle,
  totalAmount,
  nextBillingDate,
  isRecurring,
  textButton,
  onPressed,
}: RenewalOffer): Promise<void> {
  const t = i18next.t
  return showRenewConfirmationModal({
    title: t(`careSubscriptionPage.${isRecurring ? 'renewSubscription' : 'subscribeNow'}`),
    description: t('careSubscriptionPage.subscribeDes'),
    yourPlan: getSubscriptionPeriod(cycle),
    packagePrice: priceForMonths({ cycle, totalAmount }),
    nextBillingDate: nextBillingDate ? dateInFull(nextBillingDate) : undefined,
    isRecurring,
    textButton,
    onPressed,
  })
}

/** Returns, for example, "6,180 THB/3 months". */
export function priceForMonths({ cycle, totalAmount }: Pick<RenewalOffer, 'cycle' | 'totalAmount'>) {
  if (cycle === null || totalAmount === null) return undefined
  const t = i18next.t
  return `${numberFormat(totalAmount)} ${t('careSubscriptionPage.currency')}/${t('unit.month', { count: cycle })}`
}
