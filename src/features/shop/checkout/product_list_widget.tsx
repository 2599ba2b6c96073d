import { StyleSheet, View } from 'react-native'
import type { CartItem } from '../../../api/shop/cart'
import { CurrencyFormat } from '../../../ui/formats'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { priceText } from '../price_text'
import { CoinbackLabelWidget } from '../product/coinback'

/** What is ordered. */
export function ProductListWidget({ products }: { readonly products: readonly CartItem[] }) {
  return (
    <View role="list">
      {products.map((line, place) => (
        <ProductLine key={line.product?.id ?? place} {...line} isFirst={place === 0} />
      ))}
    </View>
  )
}

function ProductLine({ product, quantity, isFirst }: CartItem & { readonly isFirst: boolean }) {
  const { name, images, price, originalPrice, currency, isCoinbackEligible } = product ?? {}
  return (
    <View role="listitem" style={[styles.line, !isFirst && styles.divided]}>
      <View style={styles.picture}>
        <NetworkImage url={images?.thumbnail ?? null} width={PICTURE} height={PICTURE} whenFailed={null} />
        {isCoinbackEligible && (
          <View style={styles.label}>
            <CoinbackLabelWidget width={52} />
          </View>
        )}
      </View>
      <View style={styles.texts}>
        <Text kind="subheadline">{name ?? ''}</Text>
        <View style={styles.prices}>
          {originalPrice != null && (
            <Text kind="footnote" color="textSoft" style={styles.before}>
              {CurrencyFormat.format(originalPrice, currency ?? 'THB', { onlyNumber: true })}
            </Text>
          )}
          <Text kind="button">{priceText(price, currency ?? 'THB')}</Text>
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
  before: { textDecorationLine: 'line-through' },
  quantity: { marginLeft: 'auto' },
})
