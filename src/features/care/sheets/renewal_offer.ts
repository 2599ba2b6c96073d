import i18next from 'i18next'
import { numberFormat } from '../../../core/number_format'
import type { ServerDate } from '../../../core/server_date'
import { dateInFull } from '../../../ui/formats'
import { getSubscriptionPeriod } from '../subscription_period'
import { showRenewConfirmationModal } from './renew_confirmation_modal'

interface RenewalOffer {
  /** How many months are paid at once. */
  readonly cycle: number | null
  readonly totalAmount: number | null
  readonly nextBillingDate: ServerDate | null
  /** False for somebody who subscribes anew. */
  readonly isRecurring: boolean | null
  readonly textButton?: string | null
  /** The sheet stays, unless this closes it. */
  readonly onPressed: (close: () => void) => void
}

/** Asks whether the subscription shall go on, with what the same months cost again. */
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

/** "฿ 6,180 / 3 months", if both are known. */
export function priceForMonths({ cycle, totalAmount }: Pick<RenewalOffer, 'cycle' | 'totalAmount'>) {
  if (cycle === null || totalAmount === null) return undefined
  return i18next.t('careSubscriptionPage.priceForMonths', { price: numberFormat(totalAmount), count: cycle })
}
