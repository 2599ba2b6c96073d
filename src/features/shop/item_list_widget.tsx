import { View } from 'react-native'
import type { OrderDetail } from '../../api/shop/order'
import { ProductLine } from './product_line'

interface ItemListProps {
  readonly items: readonly OrderDetail[]
  readonly currency: string | null
}

/** What was ordered. */
export function ItemListWidget({ items, currency }: ItemListProps) {
  return (
    <View role="list">
      {items.map(({ productId, productName, productImage, price, quantity }, place) => (
        <ProductLine
          key={productId ?? place}
          name={productName}
          picture={productImage}
          price={price}
          currency={currency}
          quantity={quantity}
          isFirst={place === 0}
        />
      ))}
    </View>
  )
}
