import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type Infer, int, listOf, model, text } from '../fields'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import {
  type CreatePickupAddress,
  createPickupAddress,
  type MarketplaceAddressData,
  marketplaceAddressData,
  type NewAddress,
  newAddress,
  type PickupAddress,
  type PickupContact,
  pickupAddress,
} from './address'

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

  /** Where parcels of the current profile go. */
  getAddresses(): Promise<Reply<readonly MarketplaceAddressData[]>> {
    return this.#postShipping('getShippingAddress').then(readReply(listOf(marketplaceAddressData)))
  }

  createShippingAddress(shippingAddress: MarketplaceAddressData): Promise<Reply<NewAddress | null>> {
    return this.#postShipping('createShippingAddress', { shippingAddress }).then(readReply(newAddress))
  }

  updateShippingAddress(shippingAddress: MarketplaceAddressData, shippingId: number): Promise<Reply<null>> {
    return this.#postShipping('updateShippingAddress', { shippingId, shippingAddress }).then(readOutcome)
  }

  deleteShippingAddress(shippingId: number): Promise<Reply<null>> {
    return this.#postShipping('deleteShippingAddress', { shippingId }).then(readOutcome)
  }

  getPickupAddresses(): Promise<Reply<readonly PickupAddress[]>> {
    return this.client.get('api/marketplace/shipping/getPickupAddress').then(readReply(listOf(pickupAddress)))
  }

  /** Who will collect the order at this branch. */
  updatePickupAddressToCart(
    { fullName, email, phoneNumber }: PickupContact,
    pickupAddressId: number,
  ): Promise<Reply<CreatePickupAddress | null>> {
    const contact = { fullname: fullName, email, phoneNumber, pickupAddressId }
    const who = userRepository.isGuest ? { profileId: 0 } : {}
    return this.#postShipping('createPickupAddress', { ...contact, ...who }).then(readReply(createPickupAddress))
  }

  #postShipping(call: string, body: object = {}): Promise<unknown> {
    return this.client.post(`api/marketplace/shipping/${call}`, { profileId: userRepository.profileId, ...body })
  }
}
