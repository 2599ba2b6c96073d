import { useEffect } from 'react'
import type { CareMemberProfile } from '../../../api/care/registration'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Divider } from '../../../ui/divider'
import { addressFromForm } from '../../../ui/inputs/shipping_address_form'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import type { CareSubscriptionBloc } from './care_subscription_bloc'
import { DiscountCardWidget } from './discount_card_widget'
import { PaymentInput } from './payment_input'
import { SelectPaymentMethodWidget } from './payment_method_widgets'
import { usePaymentOutcome } from './payment_outcome'
import { PriceDetails } from './price_details'
import { subscriptionPriceRequest } from './price_requests'
import { PricedOrder } from './priced_order'
import { PaymentSubmitted, SubscriptionPaymentBloc } from './subscription_payment_bloc'
import { CarePriceLoaded, SubscriptionPriceBloc } from './subscription_price_bloc'
import type { CarePlan } from './subscription_steps'

interface PaymentProps {
  readonly bloc: CareSubscriptionBloc
  readonly order: CareSubscriptionPageArguments
  readonly plan: CarePlan
  readonly profile: CareMemberProfile
}

/** Payment step for a new subscription. */
export function CareSubscriptionPaymentPage({ bloc, order, plan, profile }: PaymentProps) {
  const prices = useBloc(
    () => new SubscriptionPriceBloc(subscriptionPriceRequest(profile, plan), plan.price, order.discountCode),
  )
  const payment = useBloc(() => new SubscriptionPaymentBloc(profile, plan))
  usePaymentOutcome(payment, prices)
  const isOpen = useBlocState(bloc, (state) => state.page === 'payment')
  useEffect(() => {
    if (isOpen) prices.add(new CarePriceLoaded())
  }, [isOpen, prices])

  const couponCode = useBlocState(prices, (state) => state.appliedDiscountCode)
  if (!isOpen) return null
  const pay = (totalAmount: number) => {
    const { shippingAddress } = bloc.state
    const address = addressFromForm(shippingAddress)
    payment.add(new PaymentSubmitted({ shippingAddress: address, totalAmount, couponCode }))
  }
  return (
    <PricedOrder prices={prices} order={order} plan={plan} profile={profile}>
      {(price) => (
        <>
          <DiscountCardWidget bloc={prices} />
          <PriceDetails plan={plan} price={price} discountCode={couponCode} />
          <Divider />
          <SelectPaymentMethodWidget bloc={payment} />
          <PaymentInput bloc={payment} prices={prices} plan={plan} price={price} onPay={() => pay(price.totalAmount)} />
        </>
      )}
    </PricedOrder>
  )
}
