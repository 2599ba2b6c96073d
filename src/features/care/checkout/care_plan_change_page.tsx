import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import type { CareMemberProfile } from '../../../api/care/registration'
import { plusDays } from '../../../core/server_date'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showNotice } from '../../../ui/dialogs/notice'
import { Divider } from '../../../ui/divider'
import { failureMessage } from '../../../ui/failure_message'
import { bahtText, dateText } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { addressFromForm } from '../../../ui/inputs/shipping_address_form'
import { Text } from '../../../ui/text'
import { ValueRow } from '../../../ui/value_row'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import { showUnconfirmedCare } from '../unconfirmed_care'
import type { CareSubscriptionBloc } from './care_subscription_bloc'
import { DiscountCardWidget } from './discount_card_widget'
import { ShowPaymentMethodWidget } from './payment_method_widgets'
import { failureText, openPurchase } from './payment_outcome'
import { PaymentMethodLoaded, PlanChangeBloc, PlanChangeConfirmed } from './plan_change_bloc'
import { PriceDetails } from './price_details'
import { subscriptionPriceRequest, upgradePriceRequest } from './price_requests'
import { PricedOrder } from './priced_order'
import { CarePriceLoaded, SubscriptionPriceBloc } from './subscription_price_bloc'
import type { CarePlan } from './subscription_steps'
import { UpgradePriceDetails } from './upgrade_price_details'

interface PlanChangeProps {
  readonly bloc: CareSubscriptionBloc
  readonly order: CareSubscriptionPageArguments
  readonly plan: CarePlan
  readonly profile: CareMemberProfile
  /** True if the new package starts immediately, false if it starts with the next bill. */
  readonly isNow: boolean
}

/** Payment step for subscribers who change their package or its number of months. */
export function CarePlanChangePage({ bloc, order, plan, profile, isNow }: PlanChangeProps) {
  const { t } = useTranslation()
  const change = { profile, plan, shippingAddress: addressFromForm(bloc.state.shippingAddress) }
  const prices = useBloc(() =>
    isNow
      ? new SubscriptionPriceBloc(upgradePriceRequest(change), null, order.discountCode)
      : new SubscriptionPriceBloc(subscriptionPriceRequest(profile, plan), plan.price, order.discountCode),
  )
  const payment = useBloc(() => new PlanChangeBloc(change))
  useEffect(() => {
    prices.add(new CarePriceLoaded())
    payment.add(new PaymentMethodLoaded())
  }, [prices, payment])
  const confirm = (isAgreed = false) => {
    const { price, appliedDiscountCode: couponCode } = prices.state
    payment.add(new PlanChangeConfirmed({ quote: price?.quote, couponCode, isAgreed }))
  }
  const { paymentMethod, lastDigits } = useBlocState(payment, (state) => state)
  useSubmission(payment, {
    onSuccess: ({ bought }) => bought && openPurchase(bought, isNow),
    onFailure: ({ unconfirmed, paymentMethod: method, errorCode: code, errorMessage }) => {
      const message = failureMessage(errorMessage)
      if (unconfirmed) void showUnconfirmedCare(unconfirmed, () => confirm(true))
      else if (isNow && method === 'qrCode') showNotice(failureText('qrCode'), failureMessage(errorMessage, ''))
      else if (isNow && errorMessage !== null) showNotice(failureText('upgrade', { code, message }))
      else if (code) showNotice(failureText('change', { code }), failureMessage(errorMessage, ''))
      else showNotice(message)
    },
    isCardPayment: isNow && paymentMethod === 'creditCard',
  })
  const { status, appliedDiscountCode, discountCodeStatus } = useBlocState(prices, (state) => state)
  const { billingEndDate } = profile
  const confirmText = !isNow
    ? 'payNextBilling.confirmButton'
    : paymentMethod === 'qrCode'
      ? 'generateQrCode'
      : 'subscribeButton'
  return (
    <PricedOrder prices={prices} order={order} plan={plan} profile={profile}>
      {(price) => (
        <>
          {isNow && <DiscountCardWidget bloc={prices} />}
          {price.quote ? (
            <UpgradePriceDetails profile={profile} plan={plan} quote={price.quote} />
          ) : (
            <PriceDetails plan={plan} price={price} discountCode={appliedDiscountCode} />
          )}
          {!isNow && billingEndDate && (
            <Text kind="subheadline" color="textSoft">
              {t('careSubscriptionPage.payment.nextBillingWillBePaid', {
                nextBillingDate: dateText(plusDays(billingEndDate, 1), 'dd MMMM yyyy'),
              })}
            </Text>
          )}
          <Divider />
          <ShowPaymentMethodWidget method={paymentMethod} lastDigits={lastDigits} />
          {!isNow && (
            <ValueRow
              label={t('careSubscriptionPage.payment.totalPrice')}
              value={bahtText(price.totalAmount)}
              isTotal
            />
          )}
          <Button
            kind="accent"
            label={t(`careSubscriptionPage.payment.${confirmText}`, { price: bahtText(price.totalAmount) })}
            isSpending={isNow && paymentMethod !== 'qrCode'}
            isDisabled={[status, discountCodeStatus].includes('inProgress')}
            onPress={() => confirm()}
            testID="care_subscription_change"
          />
        </>
      )}
    </PricedOrder>
  )
}
