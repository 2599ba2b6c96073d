import i18next from 'i18next'
import { StyleSheet } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { numberFormat } from '../../../core/number_format'
import { DialogContent, showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { BulletList } from '../../../ui/lists'
import { openShop } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { OutcomeSign } from '../../../ui/pictures/outcome_sign'
import { Text } from '../../../ui/text'
import { colors, textStyles } from '../../../ui/theme'

/** True: the member wants the reward for these coins. */
export function confirmExchange({ coin, confirmDescriptions }: Reward): Promise<boolean | undefined> {
  const t = i18next.t
  return showSheet<boolean>(
    (close) => (
      <DialogContent
        title={t('velmorCoinsRedeem.confirmProductExchange', { coins: numberFormat(coin ?? 0) })}
        buttons={[
          { label: t('velmorCoinsRedeem.cancel'), kind: 'outlined', onPress: close },
          { label: t('velmorCoinsRedeem.confirm'), onPress: () => close(true) },
        ]}
      >
        <BulletList items={confirmDescriptions} textStyle={styles.description} />
      </DialogContent>
    ),
    { testID: 'confirm_exchange' },
  )
}

/** The coupon is the member's. */
export async function showRedeemSuccess(description: string | null): Promise<void> {
  const t = i18next.t
  const isSeen = await showSheet<boolean>(
    (close) => (
      <DialogContent
        picture={<OutcomeSign outcome="done" />}
        title={t('velmorCoinsRedeem.redeemedSuccessfully')}
        buttons={[{ label: t('velmorCoinsRedeem.backToMarketplace'), onPress: () => close(true) }]}
      >
        {description && (
          <Text color="textSoft" centred>
            {description}
          </Text>
        )}
      </DialogContent>
    ),
    { isDismissible: false, testID: 'redeemed' },
  )
  if (isSeen) openShop()
}

/** Nobody knows whether the coins are spent. */
export async function showNotConfirmedYet(): Promise<void> {
  const t = i18next.t
  const isLooking = await showAppAlertDialog<boolean>({
    title: t('velmorCoinsRedeem.notConfirmedYet.title'),
    content: t('velmorCoinsRedeem.notConfirmedYet.description'),
    buttons: [
      { label: t('dialog.closeButton'), answer: false },
      { label: t('velmorCoinsRedeem.notConfirmedYet.seeHistory'), answer: true },
    ],
    isDismissible: true,
    testID: 'not_confirmed_yet',
  })
  if (isLooking) await push('/velmor-coins-history-page')
}

const styles = StyleSheet.create({
  description: { ...textStyles.callout, color: colors.textSoft },
})
