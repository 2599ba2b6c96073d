import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { DoubleTapGuard } from '../../../ui/double_tap_guard'
import { useFields } from '../../../ui/forms/form_page'
import { useHasPageBelow, usePageBack } from '../../../ui/navigation/back_press'
import { openFeed } from '../../../ui/navigation/go_home'
import { pop, type Routes } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { Logo } from '../../../ui/pictures/logo'
import { CarePlanChangePage } from './care_plan_change_page'
import { CareSelectProfilePage } from './care_select_profile_page'
import { CareShippingFormPage } from './care_shipping_form_page'
import {
  CareSubscriptionBloc,
  CareSubscriptionGoPage,
  CareSubscriptionPageLoaded,
  type CareSubscriptionState,
} from './care_subscription_bloc'
import { CareSubscriptionPaymentPage } from './care_subscription_payment_page'
import { OrderStepperWidget } from './order_stepper_widget'
import { actionFor, findPlan, pageBefore } from './subscription_steps'

/** Checkout of a Care package, with steps for the profile, the address and the payment. */
export function CareSubscriptionPage(order: Routes['/care-subscription']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareSubscriptionBloc(order))
  useEffect(() => bloc.add(new CareSubscriptionPageLoaded()), [bloc])
  const { page, firstPage, selectedProfile } = useBlocState(bloc, stepOf)
  const plan = findPlan(order)
  const isPurchase = order.activationCode === undefined
  const purchase = plan && selectedProfile && isPurchase ? { bloc, order, plan, profile: selectedProfile } : null
  const action = purchase && actionFor(purchase.profile, purchase.plan)
  const addressFields = useFields()

  const hasPageBelow = useHasPageBelow()
  function goBack(): void {
    const before = pageBefore(page)
    if (before && page !== firstPage) bloc.add(new CareSubscriptionGoPage({ page: before }))
    else if (hasPageBelow) pop()
    else openFeed()
  }
  usePageBack(() => {
    goBack()
    return true
  })

  return (
    <Page title={order.forceCheckout ? <Logo app="care" /> : t(`careSubscriptionPage.${page}.title`)} onBack={goBack}>
      {isPurchase && !order.forceCheckout && <OrderStepperWidget bloc={bloc} fields={addressFields} />}
      {page === 'selectProfile' && <CareSelectProfilePage bloc={bloc} order={order} plan={plan} />}
      {plan && page === 'shipping' && (
        <CareShippingFormPage bloc={bloc} fields={addressFields} order={order} plan={plan} />
      )}
      {/* Stays mounted during all steps, so that the entered card is not lost. */}
      {purchase && action === 'buy' && <CareSubscriptionPaymentPage key={purchase.profile.profileId} {...purchase} />}
      {purchase && action !== 'buy' && page === 'payment' && (
        <CarePlanChangePage {...purchase} isNow={action === 'upgradeNow'} />
      )}
      <DoubleTapGuard view={page} />
    </Page>
  )
}

const stepOf = ({ page, firstPage, selectedProfile }: CareSubscriptionState) => ({ page, firstPage, selectedProfile })
