import { accepted, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { OrderData, PlaceOrderData } from '../../../api/shop/order'
import { userRepository } from '../../../session/user_repository'

/**
 * Orders the cart once, however often it is tried: before each try, `findLost` says what became of the last. A try
 * without an answer is remembered with the session, as long as the cart may still hold what was ordered: the buyer can
 * leave the checkout, or the app.
 */
export class SingleOrder {
  private readonly buyer = `${userRepository.profileId}`
  /** The orders from before the first try. */
  private former: readonly string[] = []

  constructor(private readonly shop: MarketplaceRepository) {}

  /** No answer came to the last try, so that it may have gone through. */
  get isUnclear(): boolean {
    return this.buyer in userRepository.unclearOrders
  }

  /** The order of a try without an answer, if it has arrived after all. */
  async findLost(): Promise<PlaceOrderData | null> {
    const former = userRepository.unclearOrders[this.buyer]
    if (!former) return null
    const order = (await this.getOrders()).find(({ orderHash }) => !former.includes(orderHash ?? ''))
    if (!order) return null
    await this.remember(null)
    return { paymentStatus: order.paymentStatus, order, message: null, authorizeUri: null }
  }

  /** Without it, nobody could tell the new order from the others. */
  async prepare(): Promise<void> {
    this.former =
      userRepository.unclearOrders[this.buyer] ?? (await this.getOrders()).map(({ orderHash }) => orderHash ?? '')
  }

  async place(coins: number): Promise<PlaceOrderData> {
    await this.remember(this.former)
    try {
      const placed = accepted(await this.shop.placeOrder(coins || null))
      if (!placed) throw new Error('the order has no answer')
      await this.remember(null)
      return placed
    } catch (error) {
      const placed = await findAfterAll(error, () => this.findLost())
      if (placed) return placed
      if (error instanceof Refusal) await this.remember(null)
      throw error
    }
  }

  private async remember(former: readonly string[] | null): Promise<void> {
    const { [this.buyer]: _, ...others } = userRepository.unclearOrders
    await userRepository.update({ unclearOrders: former ? { ...others, [this.buyer]: [...former] } : others })
  }

  private async getOrders(): Promise<readonly OrderData[]> {
    const { isSuccess, data } = await this.shop.getOrders()
    // Only the order itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what was ordered before')
    return data
  }
}
