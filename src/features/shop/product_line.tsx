import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { DEFAULT_CURRENCY } from '../../core/money'
import { NetworkImage } from '../../ui/pictures/network_image'
import { Text } from '../../ui/text'
import { colors, radius, space } from '../../ui/theme'
import { FormerPrice } from './former_price'
import { originalPriceText, priceText } from './price_text'

interface ProductLineProps {
  readonly name: string | null | undefined
  readonly picture: string | null | undefined
  /** Covers the bottom left corner of the picture. */
  readonly label?: ReactNode
  readonly price: number | null | undefined
  readonly originalPrice?: number | null
  readonly currency: string | null | undefined
  readonly quantity: number | null
  readonly isFirst: boolean
}

/** One product of a cart or an order. Must be inside a view with the role "list". */
export function ProductLine({
  name,
  picture,
  label,
  price,
  originalPrice,
  currency,
  quantity,
  isFirst,
}: ProductLineProps) {
  const before = originalPriceText({ originalPrice, price }, currency ?? DEFAULT_CURRENCY)
  return (
    <View role="listitem" style={[styles.line, !isFirst && styles.divided]}>
      <View style={styles.picture}>
        <NetworkImage url={picture ?? null} width={PICTURE} height={PICTURE} whenFailed={null} />
        {label && <View style={styles.label}>{label}</View>}
      </View>
      <View style={styles.texts}>
        <Text kind="subheadline">{name ?? ''}</Text>
        <View style={styles.prices}>
          {before !== '' && <FormerPrice kind="footnote" price={before} />}
          <Text kind="button">{priceText(price, currency ?? DEFAULT_CURRENCY)}</Text>
          <Text kind="subheadline" color="textSoft" style={styles.quantity}>
            {`x${quantity ?? 0}`}
          </Text>
        </View>
      </View>
    </View>
  )
}

const PICTURE = 72

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  picture: { overflow: 'hidden', borderRadius: radius.s, backgroundColor: colors.field },
  label: { position: 'absolute', left: 0, bottom: 0 },
  texts: { flex: 1, gap: space.xs },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  quantity: { marginLeft: 'auto' },
})
