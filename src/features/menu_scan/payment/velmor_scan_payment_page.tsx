import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { CreditCardWarningCard } from '../../../ui/card_form/credit_card_warning_card'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { bahtText, momentText } from '../../../ui/formats'
import { FormPage } from '../../../ui/forms/form_page'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { PackageTitle } from '../packages/package_title'
import { DefaultCreditCardWidget } from './default_credit_card_widget'
import {
  BoughtAgain,
  GetDefaultCreditCardEvent,
  ResetCreditCardEvent,
  ScanPaymentBloc,
  type ScanPaymentState,
  VelmorScanBuyPackageSubmitEvent,
} from './scan_payment_bloc'

export function VelmorScanPayment({ package: bought }: Routes['/velmor-scan-payment']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ScanPaymentBloc(bought))
  useEffect(() => bloc.add(new GetDefaultCreditCardEvent()), [bloc])
  const { isLoading, isPaying, savedCard } = useBlocState(bloc, (state) => ({
    isLoading: state.defaultCardStatus === 'initial' || state.defaultCardStatus === 'inProgress',
    isPaying: state.paymentStatus === 'inProgress',
    savedCard: state.defaultCreditCard,
  }))
  useProgressDialog(isPaying, { isCardPayment: true })
  useBlocListener(bloc, (before, now) => {
    if (before.paymentStatus !== now.paymentStatus) followPayment(now, bought, bloc)
  })
  const shouldSave = useRef(true)
  const payText = t('menuScan.payNow', { price: bahtText(bought.price ?? 0) })

  if (isLoading) {
    return (
      <FormPage title={t('menuScan.payment')}>
        <DNALoading />
      </FormPage>
    )
  }
  return (
    <FormPage title={t('menuScan.payment')}>
      <Summary bought={bought} />
      <View style={styles.card}>
        {savedCard ? (
          <DefaultCreditCardWidget
            card={savedCard}
            payText={payText}
            onPay={() => bloc.add(new VelmorScanBuyPackageSubmitEvent())}
            onEdit={() => bloc.add(new ResetCreditCardEvent())}
          />
        ) : (
          <CreditCardFormWidget
            submitText={payText}
            isChargedOnce
            showSaveCard
            isSaveCard
            onSaveCardChanged={(isSaveCard) => {
              shouldSave.current = isSaveCard
            }}
            onSubmit={(card) =>
              bloc.add(new VelmorScanBuyPackageSubmitEvent({ card, shouldSaveCreditCard: shouldSave.current }))
            }
          />
        )}
      </View>
      <CreditCardWarningCard description="velmorScan.protectDetail" />
    </FormPage>
  )
}

function Summary({ bought: { price, packageDetail } }: { readonly bought: VelmorScanPackage }) {
  const { t } = useTranslation()
  return (
    <View style={[styles.card, styles.summary]}>
      <View style={styles.row}>
        <View style={styles.title}>
          <PackageTitle detail={packageDetail} />
        </View>
        <Text kind="title_2">{bahtText(price ?? 0)}</Text>
      </View>
      <Text kind="footnote" color="textSoft">
        {t('menuScan.expiresDays', { count: packageDetail?.expiredInDays ?? 30 })}
      </Text>
    </View>
  )
}

function followPayment(
  { paymentStatus, paymentOrder, earlierPayment, errorText }: ScanPaymentState,
  bought: VelmorScanPackage,
  bloc: ScanPaymentBloc,
): void {
  const t = i18next.t
  if (paymentStatus === 'success') {
    void push('/velmor-scan-payment-complete-page', { velmorScanBuyPackage: { paymentOrder }, package: bought })
  } else if (paymentStatus === 'unclear') {
    void showUnclearPayment(earlierPayment, bloc)
  } else if (paymentStatus === 'failure') {
    if (errorText) showNotice(t('menuScan.paymentFailed.refused'), errorText)
    else showNotice(failureMessage(errorText ?? t('menuScan.paymentFailed.noAnswer')))
  }
}

function showUnclearPayment(earlier: ScanPaymentState['earlierPayment'], bloc: ScanPaymentBloc): Promise<void> {
  const t = i18next.t
  const kind = earlier?.outcome === 'done' ? 'paid' : 'pending'
  const buyAgain = {
    label: t('menuScan.earlierPayment.buyAgain'),
    onPress: () => bloc.add(new BoughtAgain()),
    isSpending: true,
  }
  return showOutcomeDialog({
    title: t(`menuScan.earlierPayment.${kind}.title`, { time: momentText(earlier?.startedAt ?? Date.now()) }),
    content: t(`menuScan.earlierPayment.${kind}.description`),
    secondary: kind === 'pending' ? buyAgain : undefined,
    primary: { label: t('menuScan.earlierPayment.see'), onPress: () => push('/velmor-scan-history-page') },
    testID: 'earlier_payment',
  })
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m },
  summary: { gap: space.xs, borderWidth: 2, borderColor: colors.primary },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  title: { flexShrink: 1 },
})
