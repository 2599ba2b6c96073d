import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { inBaht } from '../../../core/money'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { bahtText, momentText } from '../../../ui/formats'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { goHome } from '../../../ui/navigation/go_home'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { showEarlierPayment, showPendingPayment } from '../earlier_payment'
import { CareConsultPaymentBloc, CareConsultPaymentLoaded, CreditCardSubmitted } from './care_consult_payment_bloc'

export function CareConsultPaymentPage({ packageKey }: Routes['/care-consul-payment']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareConsultPaymentBloc())
  const { status, errorMessage, consultPackage, isPaid, earlierPaymentAt } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new CareConsultPaymentLoaded({ packageKey }))
  useEffect(() => bloc.add(new CareConsultPaymentLoaded({ packageKey })), [bloc, packageKey])
  const lastCard = useRef<OmiseCardInput>(null)
  const pay = (card: OmiseCardInput, isAnother = false) => {
    lastCard.current = card
    bloc.add(new CreditCardSubmitted({ card, isAnother }))
  }
  useSubmission(bloc, {
    statusOf: ({ submitStatus }) => (submitStatus === 'pending' ? 'success' : submitStatus),
    onSuccess: ({ submitStatus, consultPackage: bought, consultPackageChargeData, earlierPaymentAt, isQuizDone }) => {
      if (submitStatus === 'pending') {
        const payAgain = () => lastCard.current && pay(lastCard.current, true)
        return void showPendingPayment(earlierPaymentAt, payAgain, 'care')
      }
      if (!bought) return
      replaceAll('/care-consult-payment-success', {
        shouldShowTakeQuizButton: isQuizDone === false,
        consultPackageChargeData,
        consultPackageData: bought,
      })
      showEarlierPayment(earlierPaymentAt)
    },
    onFailure: ({ errorMessage }) => showNotice(failureMessage(errorMessage)),
    isCardPayment: true,
  })
  return (
    <FormPage title={t('careConsultPaymentPage.title')}>
      <LoadedContent status={status} errorMessage={errorMessage} data={consultPackage} onReload={load}>
        {(offer) =>
          isPaid ? (
            <PaidAlready startedAt={earlierPaymentAt} />
          ) : (
            <CareConsultPaymentPageView offer={offer} onPay={pay} />
          )
        }
      </LoadedContent>
    </FormPage>
  )
}

interface PaymentProps {
  readonly offer: CarePreConsultPackageData
  readonly onPay: (card: OmiseCardInput) => void
}

function CareConsultPaymentPageView({ offer, onPay }: PaymentProps) {
  const { t } = useTranslation()
  const user = useSession(({ shortName, profileImage, fullname }) => ({ shortName, profileImage, fullname }))
  const price = bahtText(inBaht(offer.price ?? 0))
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
          onSubmit={(card) => onPay(card)}
          submitText={t('careConsultPaymentPage.payNowButton', { price })}
          isSeparateName
          isChargedOnce
        />
      </View>
    </>
  )
}

function PaidAlready({ startedAt }: { readonly startedAt: number | null }) {
  const { t } = useTranslation()
  return (
    <>
      <Image source={require('../../../../assets/images/consult-package.png')} style={styles.picture} />
      <Text kind="title_3" isHeader centered>
        {startedAt
          ? t('careEarlierPayment.paid', { time: momentText(startedAt) })
          : t('careConsultPaymentPage.paidAlready')}
      </Text>
      <Button label={t('careConsultPaymentSuccessPage.backToCareButton')} onPress={goHome} />
    </>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, paddingHorizontal: 12, paddingVertical: space.m },
  payer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
  picture: { width: 144, height: 168, alignSelf: 'center', marginTop: space.xl },
  total: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  line: { borderBottomWidth: 1.5, borderStyle: 'dotted', borderColor: colors.border },
})
