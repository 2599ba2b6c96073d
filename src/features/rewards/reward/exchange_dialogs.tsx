import i18next from 'i18next'
import { StyleSheet } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { numberFormat } from '../../../core/number_format'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { type OutcomeAction, showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { momentText } from '../../../ui/formats'
import { BulletList } from '../../../ui/lists'
import { openShop } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { colors, textStyles } from '../../../ui/theme'

export function confirmExchange({ coin, confirmDescriptions }: Reward): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    title: t('velmorCoinsRedeem.confirmProductExchange', { coins: numberFormat(coin ?? 0) }),
    content: <BulletList items={confirmDescriptions} textStyle={styles.description} />,
    buttons: [
      { label: t('velmorCoinsRedeem.cancel') },
      { label: t('velmorCoinsRedeem.confirm'), isSpending: true, answer: true },
    ],
    testID: 'confirm_exchange',
  })
}

export async function showRedeemSuccess(description: string | null): Promise<void> {
  const t = i18next.t
  const isConfirmed = await showAlertSheet<true>({
    picture: <OutcomeAnimation outcome="done" />,
    title: t('velmorCoinsRedeem.redeemedSuccessfully'),
    content: description,
    buttons: [{ label: t('velmorCoinsRedeem.backToMarketplace'), answer: true }],
    isDismissible: false,
    testID: 'redeemed',
  })
  if (isConfirmed) openShop()
}

/** Shown if the app can't find out whether the coins were spent. */
export const showNotConfirmedYet = (exchangeAgain: () => void): Promise<void> =>
  offerHistory(
    i18next.t('velmorCoinsRedeem.notConfirmedYet.title'),
    i18next.t('velmorCoinsRedeem.notConfirmedYet.description'),
    {
      label: i18next.t('velmorCoinsRedeem.notConfirmedYet.exchangeAgain'),
      onPress: exchangeAgain,
      isSpending: true,
    },
  )

export const showEarlierExchange = (startedAt: number): Promise<void> =>
  offerHistory(
    i18next.t('velmorCoinsRedeem.earlierExchange.title', { time: momentText(startedAt) }),
    i18next.t('velmorCoinsRedeem.earlierExchange.description'),
  )

function offerHistory(title: string, content: string, secondary?: OutcomeAction): Promise<void> {
  const label = i18next.t('velmorCoinsRedeem.notConfirmedYet.seeHistory')
  const primary = { label, onPress: () => push('/velmor-coins-history-page') }
  return showOutcomeDialog({ title, content, secondary, primary, testID: 'not_confirmed_yet' })
}

const styles = StyleSheet.create({
  description: { ...textStyles.callout, color: colors.textSoft },
})
