import type { LanguageCode } from '../../core/language'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { listOf, text } from '../fields'
import { isRefusedWith } from '../load_and_send'
import { path } from '../path'
import { listOfReadable } from '../readable_fields'
import { type Reply, readOutcome, readReply } from '../reply'
import {
  type CreatePickupAddress,
  createPickupAddress,
  isPickup,
  type MarketplaceAddressData,
  marketplaceAddressData,
  type NewAddress,
  newAddress,
  type PickupAddress,
  type PickupContact,
  pickupAddress,
} from './address'
import {
  type CartData,
  type CartItem,
  type CartTotalItemData,
  cartData,
  cartTotalItemData,
  type UpdateCartData,
  updateCartData,
} from './cart'
import { type FlashSalesStatusData, flashSalesStatusData } from './flash_sale'
import { type OrderData, orderData, type PlaceOrderData, placeOrderData } from './order'
import { type PaymentOptionData, paymentOptionData } from './payment'
import { type MarketplaceCategory, marketplaceCategory, type ProductData, productData } from './product'

interface CartItemByProductId {
  readonly productId: number | null
  readonly quantity: number | null
}

/** Sends requests to the member website (`BASE_URL`), not to the API server. */
export class MarketplaceRepository {
  constructor(private readonly client = new DioVelmorClient(build().BASE_URL)) {}

  getProducts(): Promise<Reply<readonly ProductData[]>> {
    return this.client.get('api/marketplace/product/all').then(readReply(listOfReadable(productData)))
  }

  getCategory(): Promise<Reply<readonly MarketplaceCategory[]>> {
    return this.client.get('api/marketplace/category/all').then(readReply(listOf(marketplaceCategory)))
  }

  getProductById(productId: number): Promise<Reply<ProductData | null>> {
    return this.client.get(path`api/marketplace/product/${productId}`).then(readReply(productData))
  }

  getProductByKey(key: string): Promise<Reply<ProductData | null>> {
    return this.client.get(path`api/marketplace/product/key/${key}`).then(readReply(productData))
  }

  getFlashSalesStatus(): Promise<Reply<FlashSalesStatusData | null>> {
    return this.post('marketplace/flash-sale/status').then(readReply(flashSalesStatusData))
  }

  addToCart(productId: number): Promise<Reply<UpdateCartData | null>> {
    const product = { product_id: productId, quantity: 1 }
    return this.post('api/marketplace/cart/addToCart', { product }).then(readReply(updateCartData))
  }

  getCartTotalItems(): Promise<Reply<CartTotalItemData | null>> {
    return this.post('api/marketplace/cart/getCartTotalItems').then(readReply(cartTotalItemData))
  }

  /** `coinDiscountAmount` is the number of coins that the customer spends. */
  getCart(coinDiscountAmount = 0): Promise<Reply<CartData | null>> {
    return this.post('api/marketplace/cart/detail', { coinDiscountAmount }).then(readReply(cartData))
  }

  /** Replaces the contents of the cart. */
  updateCart(lines: readonly CartItem[]): Promise<Reply<UpdateCartData | null>> {
    return this.deepLinkUpdateCart(lines.map(({ product, quantity }) => ({ productId: product?.id ?? null, quantity })))
  }

  deepLinkUpdateCart(items: readonly CartItemByProductId[]): Promise<Reply<UpdateCartData | null>> {
    const cartDetail = items.map(({ productId, quantity }) => ({ product_id: productId, quantity }))
    const body = { profileId: userRepository.profileId, cartDetail }
    return this.client.patch('api/marketplace/cart/items', body).then(readReply(updateCartData))
  }

  /** `coinDiscount` is the number of coins that the customer spends. */
  getPaymentOptions(coinDiscount: number | null): Promise<Reply<readonly PaymentOptionData[]>> {
    const { appVersion } = userRepository
    const response = this.post('api/marketplace/cart/paymentOptions', { appVersion, coinDiscount })
    return response.then(readReply(listOf(paymentOptionData)))
  }

  /** `shippingId` is the ID of a saved address. For a pickup, use the ID that `updatePickupAddressToCart` returns. */
  addShippingAddressToCart(shippingId: number): Promise<Reply<null>> {
    return this.post('api/marketplace/cart/addShippingAddress', { shippingId }).then(readOutcome)
  }

  addCreditCardPaymentMethodToCart(creditCardSuffix: string, creditCardToken: string): Promise<Reply<null>> {
    const card = { method: 'CREDIT_CARD', creditCardToken, creditCardSuffix }
    return this.addPaymentMethod({ ...card, installmentSourceType: null, installmentTermsLength: null })
  }

  addInstallmentPaymentMethodToCart(
    installmentSourceType: string,
    installmentTermsLength: number,
  ): Promise<Reply<null>> {
    const plan = { method: 'INSTALLMENT', installmentSourceType, installmentTermsLength }
    return this.addPaymentMethod({ ...plan, creditCardToken: null, creditCardSuffix: null })
  }

  /** The server may place the order even if this request fails. */
  placeOrder(coinDiscount: number | null): Promise<Reply<PlaceOrderData | null>> {
    const order = { profileId: userRepository.profileId, coinDiscount }
    return this.client.post('api/marketplace/cart/placeOrder', order, { isSlow: true }).then(readReply(placeOrderData))
  }

  getOrder(orderHash: string): Promise<Reply<OrderData | null>> {
    return this.client.get(path`api/marketplace/order/hash/${orderHash}`).then(readReply(orderData))
  }

  /** Returns the orders of the current profile, newest first. */
  getOrders(): Promise<Reply<readonly OrderData[]>> {
    return this.post('api/marketplace/order/all').then(readReply(listOfReadable(orderData)))
  }

  /** Returns the paragraphs of the payment terms. */
  getPaymentPolicy(language: LanguageCode): Promise<Reply<readonly string[]>> {
    return this.client.get(path`marketplace/payment/policy/${language}`).then(readReply(listOf(text)))
  }

  getAddresses(): Promise<Reply<readonly MarketplaceAddressData[]>> {
    return this.getShippingAddresses((saved) => !isPickup(saved))
  }

  /** The server saves the contacts for pickups as addresses. */
  getPickupContacts(): Promise<Reply<readonly MarketplaceAddressData[]>> {
    return this.getShippingAddresses(isPickup)
  }

  private async getShippingAddresses(isIncluded: (saved: MarketplaceAddressData) => boolean) {
    const body = await this.post('api/marketplace/shipping/getShippingAddress')
    const reply = readReply(listOfReadable(marketplaceAddressData))(body)
    return { ...reply, data: reply.data.filter(isIncluded) }
  }

  createShippingAddress(shippingAddress: MarketplaceAddressData): Promise<Reply<NewAddress | null>> {
    return this.post('api/marketplace/shipping/createShippingAddress', { shippingAddress }).then(readReply(newAddress))
  }

  updateShippingAddress(shippingAddress: MarketplaceAddressData, shippingId: number): Promise<Reply<null>> {
    const change = { shippingId, shippingAddress }
    return this.post('api/marketplace/shipping/updateShippingAddress', change).then(readOutcome)
  }

  deleteShippingAddress(shippingId: number): Promise<Reply<null>> {
    return this.post('api/marketplace/shipping/deleteShippingAddress', { shippingId }).then(readOutcome)
  }

  getPickupAddresses(): Promise<Reply<readonly PickupAddress[]>> {
    return this.client.get('api/marketplace/shipping/getPickupAddress').then(readReply(listOfReadable(pickupAddress)))
  }

  /** Saves the customer's contact data for a pickup. `pickupAddressId` is the ID of the branch. */
  updatePickupAddressToCart(
    { fullName, email, phoneNumber }: PickupContact,
    pickupAddressId: number,
  ): Promise<Reply<CreatePickupAddress | null>> {
    const contact = { fullname: fullName, email, phoneNumber, pickupAddressId }
    const guestProfile = userRepository.isGuest ? { profileId: 0 } : {}
    const response = this.post('api/marketplace/shipping/createPickupAddress', { ...contact, ...guestProfile })
    return response.then(readReply(createPickupAddress))
  }

  private addPaymentMethod(paymentInfo: object): Promise<Reply<null>> {
    return this.post('api/marketplace/cart/addPaymentMethod', { paymentInfo }).then(readOutcome)
  }

  private post(endpoint: string, body: object = {}): Promise<unknown> {
    return this.client.post(endpoint, { profileId: userRepository.profileId, ...body })
  }
}

export const isProductNotFound = (error: unknown): boolean =>
  isRefusedWith('PRODUCT_NOT_FOUND', 'Product not found', error)
