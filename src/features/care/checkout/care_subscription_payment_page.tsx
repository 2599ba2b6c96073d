import i18next from 'i18next'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { PaymentType } from '../../../session/care_package'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { showProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { FormContent } from '../../../ui/forms/form_page'
import { addressOfForm } from '../../../ui/inputs/shipping_address_form'
import { goHome } from '../../../ui/navigation/go_home'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { colors } from '../../../ui/theme'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import type { CareSubscriptionBloc } from './care_subscription_bloc'
import { DiscountCardWidget } from './discount_card_widget'
import { OrderHeader } from './order_header'
import { PaymentInput } from './payment_input'
import { SelectPaymentMethodWidget } from './payment_method_widgets'
import { PriceDetails } from './price_details'
import type { BoughtSubscription } from './single_purchase'
import {
  type PaymentFailure,
  PaymentSubmitted,
  SubscriptionPaymentBloc,
  type SubscriptionPaymentState,
} from './subscription_payment_bloc'
import { CarePriceLoaded, SubscriptionPriceBloc } from './subscription_price_bloc'
import type { CarePlan } from './subscription_steps'

interface PaymentProps {
  readonly bloc: CareSubscriptionBloc
  readonly order: CareSubscriptionPageArguments
  readonly plan: CarePlan
  readonly profile: CareMemberProfile
}

/** What a new subscription costs, and the way to pay it. Seen only in its step, but kept through the others. */
export function CareSubscriptionPaymentPage({ bloc, order, plan, profile }: PaymentProps) {
  // A link promises its discount to one person.
  const promisedCode = profile.profileId === order.selectedProfileId ? order.discountCode : null
  const prices = useBloc(() => new SubscriptionPriceBloc(profile, plan, promisedCode ?? ''))
  const payment = useBloc(() => new SubscriptionPaymentBloc(profile, plan))
  const page = useBlocState(bloc, (state) => state.page)
  // The price comes while the address is typed.
  const isNear = page !== 'selectProfile'
  useEffect(() => {
    if (isNear && prices.state.status === 'initial') prices.add(new CarePriceLoaded())
  }, [isNear, prices])

  const isWorking = useBlocState(payment, ({ cardStatus, submitStatus }) =>
    [cardStatus, submitStatus].includes('inProgress'),
  )
  useEffect(() => (isWorking ? showProgressDialog() : undefined), [isWorking])
  useBlocListener(payment, (before, now) => {
    tellOutcome(before, now)
    // What was refused may have another price by now.
    if (before.failure !== now.failure && now.failure?.kind === 'refused') prices.add(new CarePriceLoaded())
  })

  const { status, errorMessage, price, appliedDiscountCode: couponCode } = useBlocState(prices, (state) => state)
  if (page !== 'payment') return null
  const pay = (totalAmount: number) => {
    const shippingAddress = addressOfForm(bloc.state.shippingAddress)
    payment.add(new PaymentSubmitted({ shippingAddress, totalAmount, couponCode }))
  }
  return (
    <FormContent>
      <OrderHeader order={order} plan={plan} profile={profile} />
      <LoadedContent
        status={status}
        errorMessage={errorMessage}
        data={price}
        onReload={() => prices.add(new CarePriceLoaded())}
      >
        {(known) => (
          <>
            <DiscountCardWidget bloc={prices} />
            <PriceDetails plan={plan} price={known} discountCode={couponCode} />
            <View style={styles.line} />
            <SelectPaymentMethodWidget bloc={payment} />
            <PaymentInput
              bloc={payment}
              prices={prices}
              plan={plan}
              price={known}
              onPay={() => pay(known.totalAmount)}
            />
          </>
        )}
      </LoadedContent>
    </FormContent>
  )
}

function tellOutcome(before: SubscriptionPaymentState, now: SubscriptionPaymentState): void {
  const t = i18next.t
  if (before.cardStatus !== 'failure' && now.cardStatus === 'failure') {
    showNotice(t('careSubscriptionPage.submitFailure'), now.creditCardErrorText)
  }
  if (before.submitStatus === now.submitStatus) return
  if (now.submitStatus === 'success' && now.bought) leadOn(now.bought)
  if (now.submitStatus === 'failure' && now.failure) tellFailure(now.failure, now.paymentMethod)
}

function leadOn({ careMember, bill, isPaid }: BoughtSubscription): void {
  // Without a receipt, the home of Care knows the most.
  if (careMember?.id == null) goHome()
  else if (isPaid) replaceAll('/care-subscription-success', { currentBilling: bill, careMember })
  else void push('/care-payment', { careMemberId: careMember.id, billing: bill, careMember, isUpgradeNow: false })
}

function tellFailure({ kind, code, reason }: PaymentFailure, paymentMethod: PaymentType): void {
  const t = i18next.t
  const noAnswer = t('error.loadFailedDescription')
  if (kind === 'unclear') showNotice(t('carePaymentPage.card.unclear'))
  else if (paymentMethod === 'qrCode') showNotice(t('careSubscriptionPage.payment.failure.qrCode'), reason)
  else if (kind === 'unanswered') showNotice(t('careSubscriptionPage.payment.failure.unanswered'), noAnswer)
  else showNotice(t(`careSubscriptionPage.payment.failure.${kind}`, { code }), kind === 'refused' ? reason : '')
}

const styles = StyleSheet.create({ line: { height: 1, backgroundColor: colors.border } })
