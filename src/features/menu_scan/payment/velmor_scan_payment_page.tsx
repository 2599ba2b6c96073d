import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { CreditCardWarningCard } from '../../../ui/card_form/credit_card_warning_card'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { confirmNewPrice } from '../../../ui/dialogs/confirmations'
import { showNotice } from '../../../ui/dialogs/notice'
import { showUnconfirmed } from '../../../ui/dialogs/unconfirmed_dialog'
import { priceText } from '../../../ui/formats'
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
  PriceLoaded,
  ResetCreditCardEvent,
  ScanPaymentBloc,
  type ScanPaymentState,
  VelmorScanBuyPackageSubmitEvent,
} from './scan_payment_bloc'

export function VelmorScanPayment({ package: bought }: Routes['/velmor-scan-payment']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ScanPaymentBloc(bought))
  useEffect(() => bloc.add(new GetDefaultCreditCardEvent()), [bloc])
  useEffect(() => onAppResumed(() => bloc.add(new PriceLoaded())), [bloc])
  const { isLoading, isPaying, savedCard, price, failureReason } = useBlocState(bloc, (state) => ({
    isLoading: state.defaultCardStatus === 'initial' || state.defaultCardStatus === 'inProgress',
    isPaying: state.paymentStatus === 'inProgress',
    savedCard: state.defaultCreditCard,
    price: state.price,
    failureReason: state.errorText,
  }))
  useProgressDialog(isPaying, { isCardPayment: true })
  useBlocListener(bloc, (before, now) => {
    if (before.paymentStatus !== now.paymentStatus) followPayment(now, bought, bloc)
  })
  const shouldSave = useRef(true)
  const payText = t('velmorScan.payNow', { price: priceText(price, 'THB') })

  if (isLoading) {
    return (
      <FormPage title={t('velmorScan.payment')}>
        <DNALoading />
      </FormPage>
    )
  }
  return (
    <FormPage title={t('velmorScan.payment')}>
      <Summary bought={bought} price={price} />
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
            failureReason={failureReason}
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

interface SummaryProps {
  readonly bought: VelmorScanPackage
  readonly price: number
}

function Summary({ bought: { packageDetail }, price }: SummaryProps) {
  const { t } = useTranslation()
  return (
    <View style={[styles.card, styles.summary]}>
      <View style={styles.row}>
        <View style={styles.title}>
          <PackageTitle detail={packageDetail} />
        </View>
        <Text kind="title_2">{priceText(price, 'THB')}</Text>
      </View>
      <Text kind="footnote" color="textSoft">
        {t('velmorScan.expiresDays', { count: packageDetail?.expiredInDays ?? 30 })}
      </Text>
    </View>
  )
}

function followPayment(
  { paymentStatus, paymentOrder, unconfirmed, errorText, formerPrice, price }: ScanPaymentState,
  bought: VelmorScanPackage,
  bloc: ScanPaymentBloc,
): void {
  const t = i18next.t
  if (paymentStatus === 'success') {
    void push('/velmor-scan-payment-complete-page', { velmorScanBuyPackage: { paymentOrder }, package: bought })
  } else if (paymentStatus === 'changed') {
    void confirmNewPrice(priceText(formerPrice, 'THB'), priceText(price, 'THB'), () => bloc.add(new BoughtAgain()))
  } else if (paymentStatus === 'failure' && unconfirmed) {
    void showUnconfirmed(unconfirmed, {
      bought: unconfirmed.result?.packageDetail?.description,
      see: { label: t('velmorScan.seePackages'), onPress: () => push('/velmor-scan-history-page') },
      onAgreed: () => bloc.add(new BoughtAgain({ isAgreed: true })),
    })
  } else if (paymentStatus === 'failure') {
    if (errorText === null) showNotice(t('velmorScan.paymentFailed.noAnswer'))
    else showNotice(t('paymentMethodPage.creditCardInvalid'), errorText)
  }
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m },
  summary: { gap: space.xs, borderWidth: 2, borderColor: colors.primary },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  title: { flexShrink: 1 },
})
