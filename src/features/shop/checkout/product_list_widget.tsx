import { View } from 'react-native'
import type { CartItem } from '../../../api/shop/cart'
import { CoinbackLabelWidget } from '../product/coinback'
import { ProductLine } from '../product_line'

/** What is ordered. */
export function ProductListWidget({ products }: { readonly products: readonly CartItem[] }) {
  return (
    <View role="list">
      {products.map(({ product, quantity }, place) => (
        <ProductLine
          key={product?.id ?? place}
          name={product?.name}
          picture={product?.images?.thumbnail}
          label={product?.isCoinbackEligible && <CoinbackLabelWidget width={52} />}
          price={product?.price}
          originalPrice={product?.originalPrice}
          currency={product?.currency}
          quantity={quantity}
          isFirst={place === 0}
        />
      ))}
    </View>
  )
}
