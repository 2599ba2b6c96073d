import Zap from 'lucide-react-native/icons/zap'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { type FlashSalesStatusData, isFlashSaleRunning } from '../../../api/shop/flash_sale'
import { GradientText } from '../../../ui/gradient'
import { colors, radius, space } from '../../../ui/theme'
import { FlashSaleCountDown } from '../product/flash_sale_count_down'
import { flashSaleColors, flashSaleTextColors } from '../product/product_badges'

interface FlashSaleBarProps {
  readonly sale: FlashSalesStatusData | null
  readonly onEnd: () => void
}

export function MarketplaceFlashSaleBar({ sale, onEnd }: FlashSaleBarProps) {
  const { t } = useTranslation()
  if (!sale || !isFlashSaleRunning(sale)) return null
  return (
    <View style={styles.bar}>
      <View style={styles.sign}>
        <Zap size={16} color={colors.onPrimary} fill={colors.onPrimary} aria-hidden />
      </View>
      <View style={styles.title}>
        <GradientText kind="headline" gradient={flashSaleTextColors}>
          {t('marketplacePage.flashSaleBar.title')}
        </GradientText>
      </View>
      <FlashSaleCountDown sale={sale} onEnd={onEnd} />
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.m, paddingBottom: space.s },
  sign: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: flashSaleColors[1],
  },
  title: { flex: 1 },
})
