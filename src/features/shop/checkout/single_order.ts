import { accepted, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { OrderData, PlaceOrderData } from '../../../api/shop/order'

/** Orders the cart once, however often it is tried: each try looks first what became of the last. */
export class SingleOrder {
  /** No answer came to the last try, so that it may have gone through. */
  isUnclear = false
  /** The orders from before the first try. */
  private former: ReadonlySet<string | null> = new Set()

  constructor(private readonly shop: MarketplaceRepository) {}

  /** Comes before each try. Answers what the last one has brought after all. */
  async prepare(): Promise<PlaceOrderData | null> {
    if (this.isUnclear) return this.findNew()
    this.former = new Set((await this.getOrders()).map(({ orderHash }) => orderHash))
    return null
  }

  async place(coins: number): Promise<PlaceOrderData> {
    this.isUnclear = true
    try {
      const placed = accepted(await this.shop.placeOrder(coins || null))
      if (!placed) throw new Error('the order has no answer')
      this.isUnclear = false
      return placed
    } catch (error) {
      const placed = await findAfterAll(error, () => this.findNew())
      if (placed) return placed
      this.isUnclear = !(error instanceof Refusal)
      throw error
    }
  }

  private async findNew(): Promise<PlaceOrderData | null> {
    const order = (await this.getOrders()).find(({ orderHash }) => !this.former.has(orderHash))
    if (!order) return null
    this.isUnclear = false
    return { paymentStatus: order.paymentStatus, order, message: null, authorizeUri: null }
  }

  private async getOrders(): Promise<readonly OrderData[]> {
    const { isSuccess, data } = await this.shop.getOrders()
    // Only the order itself can be refused.
    if (!isSuccess) throw new Error('nobody knows what was ordered before')
    return data
  }
}
