import * as v from 'valibot'
import { flag, JsonStore } from '../../session/json_store'
import { accepted } from '../load_and_send'
import { type ClosablePage, PaymentRefused, type ServerRecord, SingleRequest } from '../single_request'
import type { MarketplaceRepository } from './marketplace_repository'
import { outcomeOf, type PlaceOrderData } from './order'

/**
 * `isSent` is true if the app has sent an order with the card in the cart. The server then still returns this card, but
 * the customer must select a card again, because the token of a card works only once.
 */
export const cardInCart = new JsonStore('card_in_cart', v.object({ isSent: flag }))

export class OrderRequest extends SingleRequest<PlaceOrderData> {
  constructor(
    private readonly shop: MarketplaceRepository,
    page?: ClosablePage,
  ) {
    const getRecords = async () => {
      const orders = accepted(await shop.getOrders())
      return orders.map((order) =>
        recordOf({ paymentStatus: order.paymentStatus, order, message: null, authorizeUri: null }),
      )
    }
    super('order', getRecords, { page })
  }

  place(coins: number) {
    return this.run(async () => {
      await cardInCart.update({ isSent: true })
      const placed = accepted(await this.shop.placeOrder(coins || null))
      const outcome = placed && outcomeOf(placed.paymentStatus)
      if (outcome === 'refused') throw new PaymentRefused({ message: placed?.message })
      if (!placed || (outcome === 'pending' && !placed.order))
        throw new Error('The response does not contain the order')
      return recordOf(placed)
    })
  }
}

const recordOf = (result: PlaceOrderData): ServerRecord<PlaceOrderData> => ({
  id: result.order?.orderHash ?? null,
  outcome: outcomeOf(result.paymentStatus),
  result,
})
