import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { isQrCodeValid } from '../../../api/care/billing'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { failureMessage } from '../../../ui/failure_message'
import { pop } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { type CarePaymentBloc, QRCancelButtonPressed, RegenerateQRCode } from './care_payment_bloc'

export function QrCodeDetailsWidget({ bloc }: { readonly bloc: CarePaymentBloc }) {
  const { t } = useTranslation()
  const { status, careMember } = useBlocState(bloc, (state) => state)
  const isLoading = status === 'initial' || status === 'inProgress'

  async function cancel(): Promise<void> {
    // `isConsultComplete` is null until the member has paid the first bill.
    const isFirstBill = careMember.isConsultComplete === null
    if (!isFirstBill) pop()
    else if (await showCancelPaymentConfirmationModal()) bloc.add(new QRCancelButtonPressed())
  }

  return (
    <View style={styles.card}>
      <Text kind="headline" isHeader centered>
        {t('carePaymentPage.qrCodeDetails.title')}
      </Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('carePaymentPage.qrCodeDetails.scanToPayDescription')}
      </Text>
      <View style={styles.codeArea}>
        {isLoading ? (
          <ActivityIndicator size="large" color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
        ) : (
          <Code bloc={bloc} />
        )}
      </View>
      <Button
        label={t('carePaymentPage.qrCodeDetails.refresh')}
        kind="outlined"
        isDisabled={isLoading}
        onPress={() => bloc.add(new RegenerateQRCode())}
      />
      <Button label={t('carePaymentPage.cancel')} kind="danger" onPress={() => void cancel()} />
    </View>
  )
}

function Code({ bloc }: { readonly bloc: CarePaymentBloc }) {
  const { t } = useTranslation()
  const { status, errorMessage, currentBilling } = useBlocState(bloc, (state) => state)
  if (status === 'success' && isQrCodeValid(currentBilling)) {
    const label = t('carePaymentPage.qrCodeDetails.label')
    return <NetworkImage url={currentBilling.qrLink} width={SIZE} height={SIZE} fit="contain" label={label} />
  }
  const reason = currentBilling.qrLink ? 'expired' : 'missing'
  return (
    <Text color="textSoft" centered>
      {status === 'success' ? t(`carePaymentPage.qrCodeDetails.${reason}`) : failureMessage(errorMessage)}
    </Text>
  )
}

function showCancelPaymentConfirmationModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    title: t('carePaymentPage.cancelModal.title'),
    content: t('carePaymentPage.cancelModal.description'),
    buttons: [
      { label: t('carePaymentPage.cancelModal.goBack'), kind: 'secondary' },
      { label: t('carePaymentPage.cancelModal.cancelNow'), kind: 'danger', answer: true },
    ],
  })
}

const SIZE = 260

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: space.s },
  // Reserves space, so that the page doesn't jump when the code appears.
  codeArea: { minHeight: SIZE + space.m, alignItems: 'center', justifyContent: 'center' },
})
