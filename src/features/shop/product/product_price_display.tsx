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
import { leftToRight } from '../../../ui/gradient'
import { getPackageTextColors } from '../../../ui/packages/package_styles'
import { Text } from '../../../ui/text'
import { colors, radius } from '../../../ui/theme'
import { FormerPrice } from '../former_price'
import { amountText, originalPriceText, priceText } from '../price_text'
import { SpecialDiscountBadge } from './special_discount_badge'

interface ProductPriceProps {
  readonly product: ProductData
  readonly onCountDownEnd: () => void
  readonly isLarge?: boolean
}

export function ProductPriceDisplay({ product, onCountDownEnd, isLarge = false }: ProductPriceProps) {
  const { discountDetail } = product
  if (discountDetail?.isValid)
    return <DiscountedPrice {...{ product, discount: discountDetail, onCountDownEnd, isLarge }} />
  const won = wonPriceOf(product)
  const size = isLarge ? sizes.large : sizes.small
  return won === undefined ? (
    <PlainPrice product={product} size={size} />
  ) : (
    <WonPrice won={won} product={product} size={size} />
  )
}

const sizes = {
  small: {
    isOneRow: false,
    price: 'headline',
    before: 'caption',
    item: 20,
    digits: 12,
    label: 'caption_2',
    badge: 'caption_2',
  },
  large: {
    isOneRow: true,
    price: 'title_1',
    before: 'callout',
    item: 28,
    digits: 17,
    label: 'subheadline',
    badge: 'footnote',
  },
} as const

interface PartProps {
  readonly product: ProductData
  readonly size: (typeof sizes)[keyof typeof sizes]
}

function PlainPrice({ product, size }: PartProps) {
  const { price, currency } = product
  const before = originalPriceText(product, currency)
  return (
    <View style={styles.row}>
      {before !== '' && <FormerPrice kind={size.before} price={before} />}
      <Text kind={size.price} shrinks>
        {priceText(price, currency)}
      </Text>
    </View>
  )
}

/** Prices of DNA tests in Korea, in won. */
const wonPrices: Readonly<Record<string, number>> = { premium: 900_000, standard: 700_000 }

function wonPriceOf({ productKey }: ProductData): number | undefined {
  return userRepository.region === 'KR' ? wonPrices[productKey ?? ''] : undefined
}

function WonPrice({ won, product: { price, currency }, size }: PartProps & { readonly won: number }) {
  const { t } = useTranslation()
  return (
    <View>
      <Text kind={size.price} shrinks>
        {CurrencyFormat.format(won, 'KRW')}
      </Text>
      <Text kind="footnote" color="textSoft">
        {t('marketplacePage.equalTo', { price: priceText(price, currency) })}
      </Text>
    </View>
  )
}

interface DiscountedPriceProps extends Required<ProductPriceProps> {
  readonly discount: CartDiscountDetail
}

function DiscountedPrice({ product, discount, onCountDownEnd, isLarge }: DiscountedPriceProps) {
  const { productKey, originalPrice, price, discountedPrice, currency } = product
  const size = isLarge ? sizes.large : sizes.small
  const gradient = getPackageTextColors(productKey === 'premium' ? 'gold' : 'standard')
  const badge = { discount, currency, kind: size.badge }
  return (
    <View style={styles.box}>
      {discount.expiredAt && hasCountdown(discount) ? (
        <LinearGradient colors={gradient} {...leftToRight} style={styles.running}>
          <SpecialDiscountBadge {...badge} color={gradient[0]} hasBorder={false} />
          <EndsIn end={discount.expiredAt} color={gradient[0]} size={size} onEnd={onCountDownEnd} />
        </LinearGradient>
      ) : (
        <View style={styles.lasting}>
          <SpecialDiscountBadge {...badge} color={colors.accent} hasBorder />
        </View>
      )}
      <View style={[styles.discounted, size.isOneRow && styles.row]}>
        <FormerPrice kind={size.before} price={amountText(originalPrice ?? price, currency)} />
        <Text kind={size.price} shrinks>
          {priceText(discountedPrice, currency)}
        </Text>
      </View>
    </View>
  )
}

interface EndsInProps extends Pick<PartProps, 'size'> {
  readonly end: Moment
  readonly color: string
  readonly onEnd: () => void
}

function EndsIn({ end, color, size, onEnd }: EndsInProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.endsIn}>
      <Clock size={size.digits} color={colors.onPrimary} aria-hidden />
      <Text kind={size.label} color="onPrimary" style={styles.label}>
        {t('marketplacePage.flashSaleBar.endsIn')}
      </Text>
      <CountDownWidget
        endTime={end.moment}
        onEnd={onEnd}
        itemSize={size.item}
        itemStyle={styles.item}
        digitStyle={{ fontSize: size.digits, lineHeight: size.digits * 1.5, color }}
        separatorColor={colors.onPrimary}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 6 },
  discounted: { justifyContent: 'space-between', padding: 8 },
  box: { borderRadius: radius.s, overflow: 'hidden', backgroundColor: colors.field },
  running: { paddingHorizontal: 8, paddingVertical: 6, gap: 4 },
  lasting: { paddingHorizontal: 8, paddingTop: 8 },
  endsIn: { minHeight: 24, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
  label: { flexGrow: 1 },
  item: { borderRadius: 4, backgroundColor: colors.surface },
})
