import * as v from 'valibot'
import { JsonStore } from '../../session/json_store'
import { accepted, Refusal, reasonOf } from '../load_and_send'
import { isTokenUsed } from '../payments/omise_repository'
import {
  type ClosablePage,
  newRecords,
  PaymentRefused,
  profilePurse,
  rememberSeen,
  type ServerRecord,
  SingleRequest,
  Unconfirmed,
} from '../single_request'
import type { MarketplaceRepository } from './marketplace_repository'
import { type OrderData, outcomeOf, type PlaceOrderData } from './order'

/**
 * What has happened to the card in the cart of each profile. The server keeps this card, but its token may work only
 * once. After a refused payment, the customer must choose a card again.
 */
const cardsInCart = new JsonStore(
  'card_in_cart',
  v.fallback(v.record(v.string(), v.fallback(v.nullable(v.picklist(['used', 'refused'])), null)), {}),
)
export const cardInCart = () => cardsInCart.values[profilePurse('cart')] ?? null
export const setCardInCart = (use: ReturnType<typeof cardInCart>) => cardsInCart.update({ [profilePurse('cart')]: use })

/** Throw this in `checkCart` to prevent the order. */
export class CartChanged extends Refusal {}

export class OrderRequest extends SingleRequest<null, PlaceOrderData> {
  constructor(
    private readonly shop: MarketplaceRepository,
    page: ClosablePage,
  ) {
    const find = async () => accepted(await shop.getOrders()).map(recordOf)
    super(profilePurse('cart'), async (attempt) => newRecords(attempt, await find()), page)
  }

  /**
   * Rejects with `Unconfirmed` if the customer must decide whether to order (again).
   *
   * @param checkCart Called before the order is sent. If it rejects with `CartChanged`, nothing is ordered.
   */
  async place(coins: number, checkCart: () => Promise<void>, isAgreed = false): Promise<PlaceOrderData> {
    const startedAt = Date.now()
    const isCardUsed = cardInCart() === 'used'
    try {
      const send = () => checkCart().then(() => this.send(coins))
      const { isFound, result } = await this.run(null, send, { isAgreed, isCardUsed })
      // The order can be from another phone with the same account, so the customer must see what was bought.
      if (isFound) throw new Unconfirmed(startedAt, true, result)
      await setCardInCart('used')
      return result
    } catch (error) {
      const { result = null, reason = error } = error instanceof Unconfirmed ? error : {}
      const isRefused = error instanceof Refusal && !(error instanceof CartChanged)
      if (reason instanceof PaymentRefused || isTokenUsed(reasonOf(reason))) await setCardInCart('refused')
      else if (result || isRefused) await setCardInCart('used')
      throw error
    }
  }

  /** Call this when the customer sees the outcome of an order whose payment was pending. */
  async finish(order: OrderData): Promise<void> {
    await rememberSeen(profilePurse('cart'), [recordOf(order)])
    if (outcomeOf(order.paymentStatus) === 'refused') await setCardInCart('refused')
    await this.forget()
  }

  private async send(coins: number): Promise<ServerRecord<PlaceOrderData>> {
    const placed = accepted(await this.shop.placeOrder(coins || null))
    if (!placed) throw new Error('The response does not contain the order')
    const outcome = outcomeOf(placed.paymentStatus)
    const { message, order } = placed
    const { orderHash = null, createdAt } = order ?? {}
    return { id: orderHash, createdAt, outcome, result: placed, message, isUpToCustomer: orderHash !== null }
  }
}

const recordOf = (order: OrderData): ServerRecord<PlaceOrderData> => ({
  id: order.orderHash,
  createdAt: order.createdAt,
  outcome: outcomeOf(order.paymentStatus),
  result: { paymentStatus: order.paymentStatus, order, message: null, authorizeUri: null },
})
