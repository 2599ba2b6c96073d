import i18next from 'i18next'
import { StyleSheet } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { numberFormat } from '../../../core/number_format'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { BulletList } from '../../../ui/lists'
import { openShop } from '../../../ui/navigation/go_home'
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
    buttons: [{ label: t('marketplacePaymentFailedPage.backToMarketplaceButton'), answer: true }],
    isDismissible: false,
    testID: 'redeemed',
  })
  if (isConfirmed) openShop()
}

const styles = StyleSheet.create({
  description: { ...textStyles.callout, color: colors.textSoft },
})
