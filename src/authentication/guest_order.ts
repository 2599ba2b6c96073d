import * as v from 'valibot'
import { MarketplaceRepository } from '../api/shop/marketplace_repository'
import { OrderRequest } from '../api/shop/order_request'
import { flag, JsonStore, number, text } from '../session/json_store'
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

/** Stored on the phone, because the app can be closed before the member has seen the order. */
export const unseenOrder = new JsonStore(
  'unseen_guest_order',
  v.object({ isPaid: flag, startedAt: number, orderHash: text }),
)

/** Call this before a sign-in, because only the guest's token gives access to the order. */
export async function rememberGuestOrder(): Promise<void> {
  const request = new OrderRequest(new MarketplaceRepository())
  const { startedAt } = request
  if (!userRepository.isGuest || startedAt === null) return
  const earlier = await attempt(() => request.findEarlier())
  const hasLookupFailed = earlier === undefined && request.isUnclear
  if (!earlier && !hasLookupFailed && !request.mayStillSucceed) return
  const orderHash = earlier?.result.order?.orderHash ?? null
  await unseenOrder.replace({ startedAt, isPaid: earlier?.outcome === 'done', orderHash })
}

export const hasGuestOrder = (): boolean => unseenOrder.values.startedAt !== null

/** Returns the order, and deletes it from the phone. */
export function takeGuestOrder(): GuestOrder | null {
  const { startedAt, ...order } = unseenOrder.values
  if (startedAt === null) return null
  void unseenOrder.replace()
  return { ...order, startedAt }
}
