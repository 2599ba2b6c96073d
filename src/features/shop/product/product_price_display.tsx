import { LinearGradient } from 'expo-linear-gradient'
import Clock from 'lucide-react-native/icons/clock'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { type CartDiscountDetail, hasCountdown } from '../../../api/shop/discount'
import type { ProductData } from '../../../api/shop/product'
import type { Moment } from '../../../core/server_date'
import { userRepository } from '../../../session/user_repository'
import { CountDownWidget } from '../../../ui/count_down_widget'
import { CurrencyFormat } from '../../../ui/formats'
import { across } from '../../../ui/gradient'
import { getPackageTextColors } from '../../../ui/packages/package_looks'
import { Text } from '../../../ui/text'
import { colors, radius } from '../../../ui/theme'
import { amountText, priceText } from '../price_text'
import { SpecialDiscountBadge } from './special_discount_badge'

interface ProductPriceProps {
  readonly product: ProductData
  /** The coupon's time is up. */
  readonly onCountDownEnd: () => void
}

/** What a product costs on its card. */
export function ProductPriceDisplay({ product, onCountDownEnd }: ProductPriceProps) {
  const { discountDetail } = product
  if (discountDetail?.isValid)
    return <DiscountedPrice product={product} discount={discountDetail} onCountDownEnd={onCountDownEnd} />
  const won = wonPriceOf(product)
  return won === undefined ? <PlainPrice {...product} /> : <WonPrice won={won} {...product} />
}

function PlainPrice({ price, originalPrice, currency }: ProductData) {
  return (
    <View style={styles.prices}>
      {originalPrice !== null && (
        <Text kind="caption" color="textSoft" style={styles.before}>
          {CurrencyFormat.format(originalPrice, currency, { onlyNumber: true })}
        </Text>
      )}
      <Text kind="headline">{priceText(price, currency)}</Text>
    </View>
  )
}

/** In Korea, DNA tests have a price in won. */
const wonPrices: Readonly<Record<string, number>> = { premium: 900_000, standard: 700_000 }

function wonPriceOf({ productKey }: ProductData): number | undefined {
  const region = userRepository.country ?? userRepository.deviceRegion
  return region === 'KR' ? wonPrices[productKey ?? ''] : undefined
}

function WonPrice({ won, price, currency }: ProductData & { readonly won: number }) {
  const { t } = useTranslation()
  return (
    <View>
      <Text kind="headline">{CurrencyFormat.format(won, 'KRW')}</Text>
      <Text kind="footnote" color="textSoft">
        {t('marketplacePage.equalTo', { price: priceText(price, currency) })}
      </Text>
    </View>
  )
}

/** The colours of a coupon whose time is running. */
export const discountColors = (productKey: string | null) =>
  getPackageTextColors(productKey === 'premium' ? 'gold' : 'standard')

function DiscountedPrice({
  product: { productKey, originalPrice, discountedPrice, currency },
  discount,
  onCountDownEnd,
}: ProductPriceProps & { readonly discount: CartDiscountDetail }) {
  const badge = { discount, currency }
  return (
    <View style={styles.box}>
      {discount.expiredAt && hasCountdown(discount) ? (
        <LinearGradient colors={discountColors(productKey)} {...across} style={styles.running}>
          <SpecialDiscountBadge {...badge} color={discountColors(productKey)[0]} hasBorder={false} />
          <EndsIn end={discount.expiredAt} color={discountColors(productKey)[0]} onEnd={onCountDownEnd} />
        </LinearGradient>
      ) : (
        <View style={styles.lasting}>
          <SpecialDiscountBadge {...badge} color={colors.accent} hasBorder />
        </View>
      )}
      <View style={[styles.prices, styles.apart]}>
        <Text kind="caption" color="textSoft" style={styles.before}>
          {amountText(originalPrice, currency)}
        </Text>
        <Text kind="headline">{priceText(discountedPrice, currency)}</Text>
      </View>
    </View>
  )
}

interface EndsInProps {
  readonly end: Moment
  readonly color: string
  readonly onEnd: () => void
}

function EndsIn({ end, color, onEnd }: EndsInProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.endsIn}>
      <Clock size={12} color={colors.onPrimary} aria-hidden />
      <Text kind="caption_2" color="onPrimary" style={styles.label}>
        {t('marketplacePage.flashSaleBar.endsIn')}
      </Text>
      <CountDownWidget
        endTime={end.moment}
        onEnd={onEnd}
        itemSize={20}
        itemStyle={styles.item}
        digitStyle={{ fontSize: 12, lineHeight: 18, color }}
        separatorColor={colors.onPrimary}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 4 },
  apart: { justifyContent: 'space-between', padding: 8 },
  before: { textDecorationLine: 'line-through' },
  box: { borderRadius: radius.s, overflow: 'hidden', backgroundColor: colors.field },
  running: { paddingHorizontal: 8, paddingVertical: 6, gap: 4 },
  lasting: { paddingHorizontal: 8, paddingTop: 8 },
  endsIn: { minHeight: 24, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
  label: { flexGrow: 1 },
  item: { borderRadius: 4, backgroundColor: colors.surface },
})
