import { LinearGradient } from 'expo-linear-gradient'
import ShoppingBag from 'lucide-react-native/icons/shopping-bag'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import type { ProductData } from '../../../api/shop/product'
import { compactNumber } from '../../../core/number_format'
import { build } from '../../../session/build_settings'
import { GradientText, leftToRight } from '../../../ui/gradient'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, fontSizes, radius, touchTarget } from '../../../ui/theme'
import { TapArea } from '../tap_area'
import { CoinbackLabelWidget, CoinbackValueLabelWidget } from './coinback'
import {
  FlashSalesBar,
  flashSaleColors,
  flashSaleTextColors,
  isSoldOut,
  ProductBadgeWidget,
  ProductSoldOut,
} from './product_badges'
import { ProductPriceDisplay } from './product_price_display'

interface ProductCardProps {
  readonly product: ProductData
  readonly onPressed: () => void
  readonly onAddToCart?: () => void
  /** Called when the discount on the product expires. */
  readonly onCountDownEnd: () => void
}

export function ProductCardWidget({ product, onPressed, onAddToCart, onCountDownEnd }: ProductCardProps) {
  const language = useLanguage()
  const { name, flashSale, coinbackDetail, productCategory } = product
  const fillsCard = build().EDGE_TO_EDGE_CATEGORIES.includes(productCategory ?? '')
  return (
    <ProductBadgeWidget
      label={flashSale ? fromLanguageCode(flashSale.marketingText, language) : undefined}
      height={22}
      iconSize={14}
      fontSize={12}
    >
      <View style={styles.frame}>
        {flashSale && <LinearGradient colors={flashSaleColors} {...leftToRight} style={StyleSheet.absoluteFill} />}
        <TapArea onPress={onPressed} style={[styles.card, !fillsCard && styles.inset]}>
          {/* The key resets the aspect ratio of the picture for each product. */}
          <Picture key={product.id} product={product} fillsCard={fillsCard} />
          <View style={[styles.texts, fillsCard && styles.inset]}>
            <Tappable role="button" aria-label={name ?? ''} onPress={onPressed}>
              <Name name={name ?? ''} isOnSale={flashSale !== null} />
            </Tappable>
            {flashSale && (
              <FlashSalesBar
                isShown={flashSale.shouldShowProgressBar}
                percentage={flashSale.progressValue ?? 0}
                height={16}
              />
            )}
            {coinbackDetail && <CoinbackValueLabelWidget coins={coinbackDetail.coinbackValue} />}
            <ProductPriceDisplay product={product} onCountDownEnd={onCountDownEnd} />
            <SoldCount count={product.noAlreadySold ?? 0} />
            <AddToCartButton isOnSale={flashSale !== null} name={name ?? ''} onPressed={onAddToCart} />
          </View>
        </TapArea>
      </View>
    </ProductBadgeWidget>
  )
}

function Picture({ product, fillsCard }: { readonly product: ProductData; readonly fillsCard: boolean }) {
  const { t } = useTranslation()
  const [ratio, setRatio] = useState(1)
  const { images, flashSale, discountDetail, isInstallmentAvailable, isCoinbackEligible } = product
  const size = fillsCard ? { aspectRatio: ratio } : { height: discountDetail?.isValid ? 123 : 150 }
  return (
    <ProductSoldOut isSoldOut={isSoldOut(product)} size={100}>
      <View style={[styles.picture, size, !fillsCard && styles.rounded]}>
        <NetworkImage
          url={images?.thumbnail ?? null}
          width="100%"
          height="100%"
          onRatio={fillsCard ? setRatio : undefined}
        />
        {isInstallmentAvailable && (
          <View style={[styles.installment, flashSale && styles.belowBadge]}>
            <Text kind="badge" color="onPrimary" lines={1} style={styles.installmentText}>
              {t('marketplacePage.installment')}
            </Text>
          </View>
        )}
        {isCoinbackEligible && (
          <View style={styles.coinback}>
            <CoinbackLabelWidget width={100} />
          </View>
        )}
      </View>
    </ProductSoldOut>
  )
}

function Name({ name, isOnSale }: { readonly name: string; readonly isOnSale: boolean }) {
  if (!isOnSale)
    return (
      <Text kind="callout" color="primary" lines={2}>
        {name}
      </Text>
    )
  return (
    <GradientText kind="callout" gradient={flashSaleTextColors} lines={2}>
      {name}
    </GradientText>
  )
}

function SoldCount({ count }: { readonly count: number }) {
  const { t } = useTranslation()
  const language = useLanguage()
  if (count <= 0) return null
  const words = [compactNumber(count), t('marketplacePage.soldText')]
  return (
    <Text kind="badge" color="textSoft" lines={1} style={styles.sold}>
      {(language === 'en' ? words : words.reverse()).join(' ')}
    </Text>
  )
}

interface AddToCartProps {
  readonly name: string
  readonly isOnSale: boolean
  readonly onPressed?: () => void
}

function AddToCartButton({ name, isOnSale, onPressed }: AddToCartProps) {
  const { t } = useTranslation()
  const label = t('marketplacePage.addToCart')
  const color = isOnSale ? flashSaleTextColors[1] : colors.primary
  return (
    <Tappable
      role="button"
      aria-label={`${label}, ${name}`}
      aria-disabled={!onPressed}
      disabled={!onPressed}
      onPress={onPressed}
      style={[styles.button, !onPressed && styles.disabled]}
    >
      <View style={[styles.buttonLook, { borderColor: color }]}>
        <ShoppingBag size={14} color={color} aria-hidden />
        <Text kind="caption_bold" lines={1} style={{ color }}>
          {label}
        </Text>
      </View>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  frame: { padding: 1, borderRadius: radius.m, overflow: 'hidden', backgroundColor: colors.border },
  card: { borderRadius: radius.m - 1, overflow: 'hidden', backgroundColor: colors.surface },
  inset: { padding: 12 },
  picture: { overflow: 'hidden', backgroundColor: colors.field },
  rounded: { borderRadius: radius.s },
  installment: {
    position: 'absolute',
    top: 6,
    left: 6,
    paddingHorizontal: 8,
    borderRadius: radius.round,
    backgroundColor: colors.accent,
  },
  installmentText: { fontSize: fontSizes.badge_2 },
  belowBadge: { top: 28 },
  coinback: { position: 'absolute', left: 0, bottom: 0 },
  texts: { gap: 8, paddingTop: 8 },
  sold: { fontSize: fontSizes.badge_2, fontWeight: '400' },
  // The tappable area is larger than the visible button.
  button: { minHeight: touchTarget, justifyContent: 'center', marginVertical: -8 },
  buttonLook: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: radius.s,
  },
  disabled: { opacity: 0.7 },
})
