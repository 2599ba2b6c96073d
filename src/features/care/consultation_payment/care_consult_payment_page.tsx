import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import type { FailureReason } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { inBaht, type Satang } from '../../../core/money'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { confirmNewPrice } from '../../../ui/dialogs/confirmations'
import { showNotice } from '../../../ui/dialogs/notice'
import { showUnconfirmed } from '../../../ui/dialogs/unconfirmed_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { bahtText } from '../../../ui/formats'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { goHome } from '../../../ui/navigation/go_home'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import {
  CareConsultPaymentBloc,
  CareConsultPaymentLoaded,
  type CareConsultPaymentState,
  CreditCardSubmitted,
  PaidAgain,
  PriceLoaded,
} from './care_consult_payment_bloc'

export function CareConsultPaymentPage({ packageKey }: Routes['/care-consul-payment']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareConsultPaymentBloc(packageKey))
  const { status, errorMessage, consultPackage } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new CareConsultPaymentLoaded())
  useEffect(() => bloc.add(new CareConsultPaymentLoaded()), [bloc])
  useEffect(() => onAppResumed(() => bloc.add(new PriceLoaded())), [bloc])
  useSubmission(bloc, {
    statusOf: ({ submitStatus }) => (submitStatus === 'changed' ? 'failure' : submitStatus),
    onSuccess: ({ consultPackage: bought, consultPackageChargeData, isQuizDone }) =>
      bought &&
      replaceAll('/care-consult-payment-success', {
        shouldShowTakeQuizButton: isQuizDone === false,
        consultPackageChargeData,
        consultPackageData: bought,
      }),
    onFailure: (state) => followFailure(state, bloc),
    isCardPayment: true,
  })
  return (
    <FormPage title={t('careConsultPaymentPage.title')}>
      <LoadedContent status={status} errorMessage={errorMessage} data={consultPackage} onReload={load}>
        {(offer) => (
          <CareConsultPaymentPageView
            offer={offer}
            failureReason={errorMessage}
            onPay={(card) => bloc.add(new CreditCardSubmitted({ card }))}
          />
        )}
      </LoadedContent>
    </FormPage>
  )
}

function followFailure(
  { submitStatus, consultPackage, formerPrice, unconfirmed, errorMessage }: CareConsultPaymentState,
  bloc: CareConsultPaymentBloc,
): void {
  const t = i18next.t
  if (submitStatus === 'changed') {
    void confirmNewPrice(priceText(formerPrice), priceText(consultPackage?.price), () => bloc.add(new PaidAgain()))
  } else if (unconfirmed) {
    void showUnconfirmed(unconfirmed, {
      bought: t('careConsultPaymentSuccessPage.consultation'),
      see: { label: t('careConsultPaymentSuccessPage.backToCareButton'), onPress: goHome },
      onAgreed: () => bloc.add(new PaidAgain({ isAgreed: true })),
    })
  } else
    showNotice(
      errorMessage || t('careConsultPaymentPage.failed'),
      errorMessage ? null : failureMessage(errorMessage, ''),
    )
}

const priceText = (price: Satang | null = null): string => bahtText(inBaht(price ?? 0))

interface PaymentProps {
  readonly offer: CarePreConsultPackageData
  readonly failureReason: FailureReason
  readonly onPay: (card: OmiseCardInput) => void
}

function CareConsultPaymentPageView({ offer, failureReason, onPay }: PaymentProps) {
  const { t } = useTranslation()
  const user = useSession(({ shortName, profileImage, fullname }) => ({ shortName, profileImage, fullname }))
  const price = priceText(offer.price)
  return (
    <>
      <View style={[styles.card, styles.payer]}>
        <ProfileImage shortName={user.shortName} imageUrl={user.profileImage} size={44} />
        <Text kind="headline" lines={1} style={styles.name}>
          {breakOnlyAtSpaces(user.fullname)}
        </Text>
      </View>
      <View>
        <View style={styles.total}>
          <Text kind="headline">{t('careConsultPaymentPage.totalPayment')}</Text>
          <Text kind="title_3" color="accent">
            {price}
          </Text>
        </View>
        <Text kind="subheadline" color="textSoft">
          {t('careConsultPaymentPage.description')}
        </Text>
      </View>
      <View style={styles.line} />
      <Text kind="headline" isHeader>
        {t('careConsultPaymentPage.paidByCreditCard')}
      </Text>
      <View style={styles.card}>
        <CreditCardFormWidget
          onSubmit={onPay}
          failureReason={failureReason}
          submitText={t('careConsultPaymentPage.payNowButton', { price })}
          isSeparateName
          isChargedOnce
        />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, paddingHorizontal: 12, paddingVertical: space.m },
  payer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
  total: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  line: { borderBottomWidth: 1.5, borderStyle: 'dotted', borderColor: colors.border },
})
