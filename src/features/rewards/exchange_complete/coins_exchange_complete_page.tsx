import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../../ui/button'
import { dateText } from '../../../ui/formats'
import { SystemBackHandler } from '../../../ui/navigation/back_press'
import { openShop } from '../../../ui/navigation/go_home'
import type { Routes } from '../../../ui/navigation/navigation'
import { ReceiptPage } from '../../../ui/receipt'
import { ValueRow } from '../../../ui/value_row'
import { coinsText } from '../coins_text'
import { StarConfetti } from './star_confetti'

export function CoinsExchangeCompletePage(receipt: Routes['/coins-exchange-complete-page']) {
  const { t } = useTranslation()
  const { orderHash, currentBalance, coinsUsed, remainingBalance, createdAt } = receipt
  return (
    <View style={styles.page}>
      {/* The back button must not return to the completed checkout. */}
      <SystemBackHandler to={() => {}} />
      <ReceiptPage
        hasAnimation
        amount={coinsText(coinsUsed)}
        title={t('velmorCoinsRedeem.redeemCompleted')}
        time={createdAt ? dateText(createdAt, 'dd MMM yy HH:mm') : undefined}
        buttons={
          <Button
            label={t('marketplacePaymentFailedPage.backToMarketplaceButton')}
            kind="outlined"
            onPress={openShop}
          />
        }
      >
        {orderHash && <ValueRow label={t('velmorCoinsRedeem.order')} value={orderHash} />}
        {currentBalance !== null && (
          <ValueRow label={t('velmorCoinsRedeem.currentBalance')} value={coinsText(currentBalance)} />
        )}
        <ValueRow label={t('velmorCoinsRedeem.coinsUsedForRedemption')} value={`-${coinsText(coinsUsed)}`} />
        {remainingBalance !== null && (
          <ValueRow label={t('velmorCoinsRedeem.remainingCoinBalance')} value={coinsText(remainingBalance)} isTotal />
        )}
      </ReceiptPage>
      <StarConfetti />
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
