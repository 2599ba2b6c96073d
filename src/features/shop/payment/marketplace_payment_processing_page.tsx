import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { usePageBack } from '../../../ui/navigation/back_press'
import { openShop } from '../../../ui/navigation/go_home'
import { type Routes, replaceAllAboveHome } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Text } from '../../../ui/text'
import {
  MarketplacePaymentProcessingBloc,
  MarketplacePaymentProcessingLoaded,
  type MarketplacePaymentProcessingState,
} from './marketplace_payment_processing_bloc'

export function MarketplacePaymentProcessingPage({ orderHash }: Routes['/marketplace-payment-processing']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplacePaymentProcessingBloc())
  useEffect(() => bloc.add(new MarketplacePaymentProcessingLoaded({ orderHash })), [bloc, orderHash])
  useBlocListener(bloc, showOutcome)
  const isSlow = useBlocState(bloc, ({ status }) => status === 'timeExceeded')
  usePageBack(() => {
    if (isSlow) void askToLeave()
    return true
  })
  return (
    <MessagePage
      picture={
        <View style={styles.picture}>
          <DNALoading />
        </View>
      }
      title={t('marketplacePaymentProcessingPage.title')}
      buttons={
        isSlow && (
          <Button
            label={t('marketplacePaymentProcessingPage.laterButton')}
            kind="outlined"
            onPress={() => void askToLeave()}
          />
        )
      }
    >
      <Text color="textSoft" centered>
        {t(`marketplacePaymentProcessingPage.${isSlow ? 'takeSomeTimeWarningMessage' : 'description'}`)}
      </Text>
    </MessagePage>
  )
}

function showOutcome(before: MarketplacePaymentProcessingState, now: MarketplacePaymentProcessingState): void {
  const { status, orderData, errorMessage } = now
  if (before.status === status) return
  if (status === 'success' && orderData) replaceAllAboveHome('/marketplace/payment-complete', { orderData })
  if (status !== 'error') return
  replaceAllAboveHome('/marketplace/payment-failed', { orderData })
  if (!orderData) showNotice(errorMessage || i18next.t('marketplacePaymentProcessingPage.error'))
}

async function askToLeave(): Promise<void> {
  const t = i18next.t
  const wantsToLeave = await showAppAlertDialog<boolean>({
    title: t('marketplacePaymentProcessingPage.laterModalTitle'),
    content: t('marketplacePaymentProcessingPage.laterModalDescription'),
    buttons: [
      { label: t('marketplacePaymentProcessingPage.laterModalConfirmNo'), answer: false },
      { label: t('marketplacePaymentProcessingPage.laterModalConfirmYes'), answer: true },
    ],
    isDismissible: true,
  })
  if (wantsToLeave) openShop()
}

// Without a height, phones stretch the picture over the whole page.
const styles = StyleSheet.create({ picture: { height: 120 } })
