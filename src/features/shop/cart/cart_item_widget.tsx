import type { LucideIcon } from 'lucide-react-native'
import Minus from 'lucide-react-native/icons/minus'
import Plus from 'lucide-react-native/icons/plus'
import Trash from 'lucide-react-native/icons/trash-2'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CartItem } from '../../../api/shop/cart'
import type { ProductData } from '../../../api/shop/product'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { FormerPrice } from '../former_price'
import { originalPriceText, priceText } from '../price_text'
import { CoinbackLabelWidget, CoinbackValueLabelWidget } from '../product/coinback'
import {
  type MarketplaceCartBloc,
  MarketplaceCartProductAdded,
  MarketplaceCartProductDeleted,
  MarketplaceCartProductRemoved,
} from './marketplace_cart_bloc'

interface CartItemProps {
  readonly item: CartItem
  readonly currency: string
  readonly bloc: MarketplaceCartBloc
}

/** Memoized, so that changing one product does not render all products again. */
export const CartItemWidget = memo(function CartItemWidget({
  item: { product, quantity },
  currency,
  bloc,
}: CartItemProps) {
  const { t } = useTranslation()
  if (product?.id == null) return null
  const productId = product.id
  const count = quantity ?? 0
  const name = product.name ?? ''
  const before = originalPriceText(product, currency)

  async function askToDelete(): Promise<void> {
    const isSure = await showAppAlertDialog<boolean>({
      title: t('marketplaceCartPage.confirmRemoveItem'),
      content: name,
      buttons: [
        { label: t('marketplaceCartPage.confirmNo'), answer: false },
        { label: t('marketplaceCartPage.confirmYes'), answer: true, kind: 'danger' },
      ],
      isDismissible: true,
    })
    if (isSure) bloc.add(new MarketplaceCartProductDeleted({ productId }))
  }

  return (
    <View style={styles.row} testID={`cart_item_${productId}`}>
      <Picture product={product} />
      <View style={styles.texts}>
        <Text kind="headline" color="primary" lines={3}>{`${name} x${count}`}</Text>
        <View style={styles.prices}>
          {before !== '' && <FormerPrice kind="footnote" price={before} />}
          <Text kind="callout">{priceText(product.price, currency)}</Text>
        </View>
        {product.coinbackDetail && <CoinbackValueLabelWidget coins={product.coinbackDetail.coinbackValue} />}
        <View style={styles.quantity}>
          {count < 2 ? (
            <QuantityButton
              icon={Trash}
              color={colors.danger}
              label={t('marketplaceCartPage.delete', { name })}
              onPress={() => void askToDelete()}
            />
          ) : (
            <QuantityButton
              icon={Minus}
              label={t('marketplaceCartPage.oneLess', { name })}
              onPress={() => bloc.add(new MarketplaceCartProductRemoved({ productId }))}
            />
          )}
          <Text kind="headline" centered style={styles.count} testID="cart_item_quantity">
            {`${count}`}
          </Text>
          <QuantityButton
            icon={Plus}
            label={t('marketplaceCartPage.oneMore', { name })}
            onPress={() => bloc.add(new MarketplaceCartProductAdded({ productId }))}
          />
        </View>
      </View>
    </View>
  )
})

function Picture({ product: { images, isCoinbackEligible } }: { readonly product: ProductData }) {
  return (
    <View style={styles.picture}>
      <NetworkImage
        url={images?.thumbnail ?? null}
        width={110}
        height={110}
        borderRadius={radius.m}
        placeholder={null}
        whenFailed={null}
      />
      {isCoinbackEligible && (
        <View style={styles.coinback}>
          <CoinbackLabelWidget width={90} />
        </View>
      )}
    </View>
  )
}

interface QuantityButtonProps {
  readonly icon: LucideIcon
  readonly label: string
  readonly color?: string
  readonly onPress: () => void
}

function QuantityButton({ icon: Icon, label, color = colors.primary, onPress }: QuantityButtonProps) {
  return (
    <Tappable role="button" aria-label={label} onPress={onPress} style={styles.button}>
      <View style={[styles.buttonLook, { borderColor: color }]}>
        <Icon size={18} color={color} aria-hidden />
      </View>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, padding: space.m },
  picture: { width: 110, height: 110, borderRadius: radius.m, overflow: 'hidden', backgroundColor: colors.field },
  coinback: { position: 'absolute', left: 0, bottom: 0 },
  texts: { flex: 1, gap: space.xs },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  quantity: { flexDirection: 'row', alignItems: 'center', marginLeft: -6 },
  count: { minWidth: 32 },
  button: { width: touchTarget, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  buttonLook: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radius.s,
  },
})
