import { MarketplaceRepository } from '../api/shop/marketplace_repository'
import { OrderRequest } from '../api/shop/order_request'
import { userRepository } from '../session/user_repository'
import { attempt } from '../telemetry/error_log'

/** An order of a guest who did not see the outcome, and then signed in. The member's orders do not contain it. */
export interface GuestOrder {
  readonly isPaid: boolean
  /** Start time of the order, in milliseconds. */
  readonly startedAt: number
  /** Order number. Null if the server has no record of the order yet. */
  readonly orderHash: string | null
}

let unseenOrder: GuestOrder | null = null

/** Call this before a sign-in, because only the guest's token gives access to the order. */
export async function rememberGuestOrder(): Promise<void> {
  const request = new OrderRequest(new MarketplaceRepository())
  const { startedAt } = request
  if (!userRepository.isGuest || startedAt === null) return
  const earlier = await attempt(() => request.findEarlier())
  if (!earlier && !request.mayStillSucceed) return
  unseenOrder = { startedAt, isPaid: earlier?.outcome === 'done', orderHash: earlier?.result.order?.orderHash ?? null }
}

export const hasGuestOrder = (): boolean => unseenOrder !== null

/** Returns the order once. */
export function takeGuestOrder(): GuestOrder | null {
  const order = unseenOrder
  unseenOrder = null
  return order
}
