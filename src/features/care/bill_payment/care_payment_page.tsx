import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fullNameOf } from '../../../core/text_format'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { carePackageNameText } from '../../../session/care_package'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { bahtText } from '../../../ui/formats'
import { FormPage } from '../../../ui/forms/form_page'
import { useHasPageBelow } from '../../../ui/navigation/back_press'
import { openTab } from '../../../ui/navigation/go_home'
import { replaceAll } from '../../../ui/navigation/navigation'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { BillingPeriod } from '../billing_period'
import type { CarePaymentPageArguments } from '../route_arguments'
import { getSubscriptionPeriod } from '../subscription_period'
import { showUnconfirmedCare } from '../unconfirmed_care'
import {
  CarePaymentBloc,
  CarePaymentChecked,
  CarePaymentLoaded,
  type CarePaymentState,
  PayNowButtonPressed,
} from './care_payment_bloc'
import { CreditCardDetailsWidget } from './credit_card_details_widget'
import { QrCodeDetailsWidget } from './qr_code_details_widget'

export function CarePaymentPage(bill: CarePaymentPageArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CarePaymentBloc(bill))
  // The member may have changed the payment method since the previous page was loaded.
  const paymentType = useBlocState(bloc, ({ currentBilling }) => currentBilling.paymentType)
  useEffect(() => bloc.add(new CarePaymentLoaded()), [bloc])
  useEffect(() => {
    // The member may have paid in a banking app. Check this when the member returns.
    return paymentType === 'qrCode' ? onAppResumed(() => bloc.add(new CarePaymentChecked())) : undefined
  }, [bloc, paymentType])
  useBlocListener(bloc, (before, now) => showOutcome(before, now, bloc))
  const isWorking = useBlocState(bloc, ({ omiseStatus, submitCreditStatus, cancelStatus }) =>
    [omiseStatus, submitCreditStatus, cancelStatus].includes('inProgress'),
  )
  useProgressDialog(isWorking, { isCardPayment: paymentType === 'creditCard' })
  const hasPageBelow = useHasPageBelow()
  return (
    <FormPage title={t('carePaymentPage.title')} onBack={hasPageBelow ? undefined : () => openTab('care')}>
      <CareSubscriptionDetailWidget bloc={bloc} />
      {paymentType === 'qrCode' && <QrCodeDetailsWidget bloc={bloc} />}
      {paymentType === 'creditCard' && <CreditCardDetailsWidget bloc={bloc} />}
    </FormPage>
  )
}

function showOutcome(before: CarePaymentState, now: CarePaymentState, bloc: CarePaymentBloc): void {
  const { careMember, currentBilling, unconfirmed, creditCardErrorText: reason } = now
  const t = i18next.t
  if (!before.isPaymentMade && now.isPaymentMade) {
    replaceAll('/care-subscription-success', { careMember, currentBilling })
  } else if (changedTo('cancelStatus', 'success')) openTab('care')
  else if (changedTo('cancelStatus', 'failure'))
    showNotice(t('carePaymentPage.cancelFailed'), failureMessage(now.failure, ''))
  else if (changedTo('omiseStatus', 'failure')) {
    const withoutReason = t('carePaymentPage.card.invalidWithoutReason')
    showNotice(reason ? t('carePaymentPage.card.invalid', { reason }) : failureMessage(reason, withoutReason))
  } else if (changedTo('submitCreditStatus', 'failure') && unconfirmed) {
    void showUnconfirmedCare(unconfirmed, () => bloc.add(new PayNowButtonPressed({ isAgreed: true })))
  } else if (changedTo('submitCreditStatus', 'failure'))
    showNotice(t('carePaymentPage.card.failed'), failureMessage(now.failure, ''))

  function changedTo(status: 'cancelStatus' | 'omiseStatus' | 'submitCreditStatus', outcome: string): boolean {
    return before[status] !== outcome && now[status] === outcome
  }
}

function CareSubscriptionDetailWidget({ bloc }: { readonly bloc: CarePaymentBloc }) {
  const { t } = useTranslation()
  const { currentBilling, careMember } = useBlocState(bloc, (state) => state)
  const { referenceId, billingId, packageName, cycleNo, totalAmount } = currentBilling
  const { firstName, lastName } = careMember.memberProfile ?? {}
  return (
    <View style={styles.card}>
      <ValueRow label={t('carePaymentPage.referenceId')} value={referenceId ?? `${billingId ?? ''}`} />
      <ValueRow label={t('carePaymentPage.subscriber')} value={breakOnlyAtSpaces(fullNameOf(firstName, lastName))} />
      <ValueRow label={t('carePaymentPage.packageName')} value={`CARE ${carePackageNameText(packageName)}`} />
      <ValueRow label={t('carePaymentPage.subscriptionPlan')} value={getSubscriptionPeriod(cycleNo)} />
      <ValueRow label={t('carePaymentPage.totalPrice')} value={bahtText(totalAmount ?? 0)} isTotal />
      <BillingPeriod bill={currentBilling} />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: space.s },
})
