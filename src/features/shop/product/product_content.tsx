import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { type FlashSalesStatusData, isFlashSaleRunning } from '../../../api/shop/flash_sale'
import type { ProductData, ProductFlashSaleData } from '../../../api/shop/product'
import { compactNumber } from '../../../core/number_format'
import { CollapsibleSection, SectionGap } from '../../../ui/collapsible_section'
import { ImageSlider } from '../../../ui/pictures/image_slider'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import { CoinbackLabelWidget, CoinbackValueLabelWidget } from './coinback'
import { FlashSaleCountDown } from './flash_sale_count_down'
import { FlashSalesBar, isSoldOut, ProductBadgeWidget, ProductSoldOut } from './product_badges'
import { ProductPriceDisplay } from './product_price_display'

interface ProductContentProps {
  readonly product: ProductData
  readonly flashSalesStatus: FlashSalesStatusData | null
  readonly onFlashSaleEnd: () => void
  readonly onDiscountEnd: () => void
}

export function ProductContent({ product, flashSalesStatus, onFlashSaleEnd, onDiscountEnd }: ProductContentProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const { flashSale, coinbackDetail } = product
  const label = fromLanguageCode(product.label, language)
  return (
    <>
      <Pictures product={product} badge={fromLanguageCode(flashSale?.marketingText, language)} />
      <View style={styles.section}>
        <ProductTitle name={product.name} soldCount={product.noAlreadySold} />
        {flashSale && <FlashSaleRow flashSale={flashSale} status={flashSalesStatus} onEnd={onFlashSaleEnd} />}
        {product.price !== null && (
          <View style={styles.price}>
            <ProductPriceDisplay product={product} onCountDownEnd={onDiscountEnd} isLarge />
            {(coinbackDetail?.coinbackValue ?? 0) > 0 && (
              <CoinbackValueLabelWidget coins={coinbackDetail?.coinbackValue ?? 0} />
            )}
          </View>
        )}
        {product.isInstallmentAvailable && (
          <View style={styles.installment}>
            <Text kind="footnote" color="accent">
              {t('marketplacePage.installment')}
            </Text>
          </View>
        )}
        {label !== '' && (
          <View style={styles.label}>
            <Text kind="subheadline" color="primary" centered>
              {label}
            </Text>
          </View>
        )}
      </View>
      <SectionGap />
      <CollapsibleSection title={t('marketplaceProductPage.description')} initiallyExpanded>
        <Text kind="callout">{fromLanguageCode(product.description, language)}</Text>
      </CollapsibleSection>
      <SectionGap />
      <CollapsibleSection title={t('marketplaceProductPage.accreditation')}>
        <Text kind="callout">{fromLanguageCode(product.accreditation, language)}</Text>
      </CollapsibleSection>
      <SectionGap />
    </>
  )
}

function Pictures({ product, badge }: { readonly product: ProductData; readonly badge: string }) {
  return (
    <ProductBadgeWidget label={badge} height={32} iconSize={24} fontSize={16}>
      <ProductSoldOut isSoldOut={isSoldOut(product)} size={140}>
        <ImageSlider urls={product.images?.previewImage ?? []} />
        {product.isCoinbackEligible && (
          <View style={styles.coinback}>
            <CoinbackLabelWidget width={160} />
          </View>
        )}
      </ProductSoldOut>
    </ProductBadgeWidget>
  )
}

function ProductTitle({ name, soldCount }: { readonly name: string | null; readonly soldCount: number | null }) {
  const { t } = useTranslation()
  return (
    <View style={styles.title}>
      <View style={styles.name}>
        <Text kind="title_2" color="primary" isHeader>
          {name ?? '-'}
        </Text>
      </View>
      {soldCount !== null && (
        <Text kind="footnote" color="textSoft" lines={1} style={styles.sold}>
          {t('marketplaceProductPage.sold', { number: compactNumber(soldCount) })}
        </Text>
      )}
    </View>
  )
}

interface FlashSaleRowProps {
  readonly flashSale: ProductFlashSaleData
  readonly status: FlashSalesStatusData | null
  readonly onEnd: () => void
}

function FlashSaleRow({ flashSale, status, onEnd }: FlashSaleRowProps) {
  const { shouldShowProgressBar, progressValue } = flashSale
  const isCounting = status && isFlashSaleRunning(status) && !isSoldOut({ flashSale })
  return (
    <View style={styles.flashSale}>
      <View style={styles.bar}>
        <FlashSalesBar isShown={shouldShowProgressBar} percentage={progressValue ?? 0} height={18} />
      </View>
      {isCounting && <FlashSaleCountDown sale={status} onEnd={onEnd} />}
    </View>
  )
}

const styles = StyleSheet.create({
  section: { gap: 12, padding: space.m },
  title: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  name: { flex: 1 },
  sold: { flexShrink: 0 },
  flashSale: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  bar: { flex: 1 },
  price: { gap: space.s },
  installment: {
    alignSelf: 'flex-start',
    paddingHorizontal: 12,
    paddingVertical: 2,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.round,
  },
  label: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.primarySoft,
  },
  coinback: { position: 'absolute', left: 0, bottom: 0 },
})
