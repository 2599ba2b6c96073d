import { View } from 'react-native'
import type { CartItem } from '../../../api/shop/cart'
import { CoinbackLabelWidget } from '../product/coinback'
import { ProductLine } from '../product_line'

export function ProductListWidget({ products }: { readonly products: readonly CartItem[] }) {
  return (
    <View role="list">
      {products.map(({ product, quantity }, index) => (
        <ProductLine
          key={product?.id ?? index}
          name={product?.name}
          picture={product?.images?.thumbnail}
          label={product?.isCoinbackEligible && <CoinbackLabelWidget width={52} />}
          price={product?.price}
          originalPrice={product?.originalPrice}
          currency={product?.currency}
          quantity={quantity}
          isFirst={index === 0}
        />
      ))}
    </View>
  )
}
