import type { Context } from 'hono'
import { type ShopLocation, shopTermsByRegion } from '../data/shop/currencies'
import { callerOf } from './accounts'
import { mainProfileOf, ownProfile } from './profiles'

/** A profile or a guest. Each has a separate cart, addresses, coupons and orders. */
export interface Buyer {
  readonly id: number | string
  /** The account that owns the coins. Null for guests. */
  readonly memberId: number | null
  readonly profileId: number | null
  readonly guestToken: string | null
  readonly location: ShopLocation
  readonly language: string | undefined
}

/**
 * Returns the buyer for a request: the guest who sent it, or the requested profile of the member. If
 * `requestedProfileId` is null, the buyer is the main profile. Throws if the profile belongs to another account.
 */
export function buyerWithProfile(c: Context, requestedProfileId: number | null): Buyer {
  const caller = callerOf(c)
  const common = { location: locationOf(c.req.header('user-country')), language: c.req.header('language') }
  if (caller.kind === 'guest') {
    return { ...common, id: caller.uuid, memberId: null, profileId: null, guestToken: caller.uuid }
  }
  const { member } = caller
  const { profileId } = requestedProfileId === null ? mainProfileOf(member) : ownProfile(member, requestedProfileId)
  return { ...common, id: profileId, memberId: member.memberId, profileId, guestToken: null }
}

/** Returns the buyer for a request that contains the profile ID in a header instead of the body. */
export function buyerOf(c: Context): Buyer {
  const profileId = c.req.header('profile-id')
  return buyerWithProfile(c, profileId ? Number(profileId) : null)
}

const locationOf = (key = 'TH'): ShopLocation => (Object.hasOwn(shopTermsByRegion, key) ? (key as ShopLocation) : 'TH')
