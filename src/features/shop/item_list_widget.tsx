import { View } from 'react-native'
import type { OrderDetail } from '../../api/shop/order'
import { ProductLine } from './product_line'

interface ItemListProps {
  readonly items: readonly OrderDetail[]
  readonly currency: string | null
}

export function ItemListWidget({ items, currency }: ItemListProps) {
  return (
    <View role="list">
      {items.map(({ productId, productName, productImage, price, quantity }, index) => (
        <ProductLine
          key={productId ?? index}
          name={productName}
          picture={productImage}
          price={price}
          currency={currency}
          quantity={quantity}
          isFirst={index === 0}
        />
      ))}
    </View>
  )
}
