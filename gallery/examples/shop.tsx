import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import type { CartDiscountDetail } from '../../src/api/shop/discount'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import type { ProductData } from '../../src/api/shop/product'
import { EnterDiscountCode } from '../../src/features/shop/checkout/enter_discount_code'
import { ProductCardWidget } from '../../src/features/shop/product/product_card_widget'
import { space } from '../../src/ui/theme'

function Products({
  change = (product) => product,
  keys,
}: {
  readonly keys: readonly string[]
  readonly change?: (product: ProductData, index: number) => ProductData
}) {
  const [products, setProducts] = useState<readonly ProductData[]>([])
  useEffect(() => {
    void new MarketplaceRepository().getProducts().then(({ data }) => setProducts(data ?? []))
  }, [])
  const shownProducts = keys.flatMap((key) => products.filter((product) => product.productKey === key)).map(change)
  const columns = [
    shownProducts.filter((_, index) => index % 2 === 0),
    shownProducts.filter((_, index) => index % 2 === 1),
  ]
  return (
    <View style={{ flexDirection: 'row', gap: space.s, padding: space.m }}>
      {columns.map((column, index) => (
        <Column key={String(index)}>
          {column.map((product) => (
            <ProductCardWidget
              key={product.id}
              product={product}
              onPressed={() => {}}
              onAddToCart={(product.flashSale?.progressValue ?? 0) < 100 ? () => {} : undefined}
              onCountDownEnd={() => {}}
            />
          ))}
        </Column>
      ))}
    </View>
  )
}

const Column = ({ children }: { readonly children: ReactNode }) => (
  <View style={{ flex: 1, gap: space.s }}>{children}</View>
)

export const Cards = () => (
  <Products
    keys={['premium', 'vitamin-d3', 'gut-test', 'daily-sunscreen', 'magnesium-night', 'night-tea', 'body-scale']}
  />
)

export const Offers = () => (
  <Products
    keys={[
      'premium',
      'standard',
      'gut-test',
      'night-tea',
      'vitamin-c-serum',
      'personal-sachets',
      'body-scale',
      'yoga-mat',
    ]}
    change={(product, index) => ({
      ...product,
      originalPrice: product.originalPrice ?? product.price,
      discountedPrice: (product.price ?? 0) - 500.5,
      discountDetail:
        index < 4
          ? { ...discount, expiredAt: index % 2 === 0 ? { moment: Date.now() + 3600_000, clock: 'device' } : null }
          : null,
    })}
  />
)

const discount: CartDiscountDetail = {
  memberProfileCouponId: 1,
  discount: 500.5,
  warningMessage: null,
  discountCode: 'WELCOME',
  isValid: true,
  expiredAt: null,
  currency: 'THB',
}

export const Discounts = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <EnterDiscountCode discountDetail={null} onTap={() => {}} />
    <EnterDiscountCode discountDetail={discount} onTap={() => {}} onRemove={() => {}} />
    <EnterDiscountCode
      discountDetail={{ ...discount, isValid: false, warningMessage: tooLittle }}
      onRemove={() => {}}
    />
  </View>
)
const tooLittle = {
  en: 'Buy for 200 THB more to use this coupon',
  th: 'ซื้อเพิ่มอีก 200 บาทเพื่อใช้คูปองนี้',
  hk: '再購買 200 THB 即可使用此優惠券',
}
