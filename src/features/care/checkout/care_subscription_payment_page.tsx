import { useEffect } from 'react'
import type { CareMemberProfile } from '../../../api/care/registration'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { addressOfForm } from '../../../ui/inputs/shipping_address_form'
import { Line } from '../../../ui/line'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import type { CareSubscriptionBloc } from './care_subscription_bloc'
import { DiscountCardWidget } from './discount_card_widget'
import { PaymentInput } from './payment_input'
import { SelectPaymentMethodWidget } from './payment_method_widgets'
import { usePaymentOutcome } from './payment_outcome'
import { PriceDetails } from './price_details'
import { priceOfMonths } from './price_questions'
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

/** What a new subscription costs, and how it is paid. Shown in its own step only, but kept through the others. */
export function CareSubscriptionPaymentPage({ bloc, order, plan, profile }: PaymentProps) {
  // A link promises its discount to one person.
  const promisedCode = profile.profileId === order.selectedProfileId ? order.discountCode : null
  const prices = useBloc(() => new SubscriptionPriceBloc(priceOfMonths(profile, plan), plan.price, promisedCode ?? ''))
  const payment = useBloc(() => new SubscriptionPaymentBloc(profile, plan))
  usePaymentOutcome(payment, prices)
  const page = useBlocState(bloc, (state) => state.page)
  // The price comes while the address is typed.
  const isNear = page !== 'selectProfile'
  useEffect(() => {
    if (isNear && prices.state.status === 'initial') prices.add(new CarePriceLoaded())
  }, [isNear, prices])

  const couponCode = useBlocState(prices, (state) => state.appliedDiscountCode)
  if (page !== 'payment') return null
  const pay = (totalAmount: number) => {
    const shippingAddress = addressOfForm(bloc.state.shippingAddress)
    payment.add(new PaymentSubmitted({ shippingAddress, totalAmount, couponCode }))
  }
  return (
    <PricedOrder prices={prices} order={order} plan={plan} profile={profile}>
      {(known) => (
        <>
          <DiscountCardWidget bloc={prices} />
          <PriceDetails plan={plan} price={known} discountCode={couponCode} />
          <Line />
          <SelectPaymentMethodWidget bloc={payment} />
          <PaymentInput bloc={payment} prices={prices} plan={plan} price={known} onPay={() => pay(known.totalAmount)} />
        </>
      )}
    </PricedOrder>
  )
}
