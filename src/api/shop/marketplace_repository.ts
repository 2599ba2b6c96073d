import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type Infer, int, listOf, model, text } from '../fields'
import { path } from '../path'
import { type Reply, readReply } from '../reply'

/** How many things lie in the cart. */
const cartTotalItemData = model({ items: int })
export type CartTotalItemData = Infer<typeof cartTotalItemData>

export interface CartItemByProductId {
  readonly productId: number
  readonly quantity: number
}

/** The shop. The member site answers its calls, not the API. */
export class MarketplaceRepository {
  constructor(private readonly client = new DioVelmorClient(build().BASE_URL)) {}

  getCartTotalItems(): Promise<Reply<CartTotalItemData | null>> {
    const body = { profileId: userRepository.profileId }
    return this.client.post('api/marketplace/cart/getCartTotalItems', body).then(readReply(cartTotalItemData))
  }

  /** The cart holds these products from now on, and no others. */
  deepLinkUpdateCart(items: readonly CartItemByProductId[]): Promise<Reply<CartTotalItemData | null>> {
    const cartDetail = items.map(({ productId, quantity }) => ({ product_id: productId, quantity }))
    const body = { profileId: userRepository.profileId, cartDetail }
    return this.client.patch('api/marketplace/cart/items', body).then(readReply(cartTotalItemData))
  }

  /** On what terms the shop takes payments, paragraph by paragraph, in "en", "th" or "zh". */
  getPaymentPolicy(language: string): Promise<Reply<readonly string[]>> {
    return this.client.get(path`marketplace/payment/policy/${language}`).then(readReply(listOf(text)))
  }
}
