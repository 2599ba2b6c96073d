import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import type { FlashSalesStatusData } from '../../../api/shop/flash_sale'
import { CountDownWidget } from '../../../ui/count_down_widget'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'

interface FlashSaleCountDownProps {
  readonly sale: FlashSalesStatusData
  readonly onEnd: () => void
}

export function FlashSaleCountDown({ sale, onEnd }: FlashSaleCountDownProps) {
  const { t } = useTranslation()
  return (
    <>
      <Text kind="footnote" color="textSoft">
        {t('marketplacePage.flashSaleBar.endsIn')}
      </Text>
      <CountDownWidget
        endTime={sale.endsAt.moment}
        onEnd={onEnd}
        itemSize={24}
        itemStyle={styles.item}
        digitStyle={styles.digits}
        separatorColor={colors.textSoft}
        blinkBelowMinutes={sale.finalCountdownMins ?? undefined}
      />
    </>
  )
}

const styles = StyleSheet.create({
  item: { borderRadius: 4, backgroundColor: colors.text },
  digits: { fontSize: 13, lineHeight: 20, color: colors.onPrimary },
})
