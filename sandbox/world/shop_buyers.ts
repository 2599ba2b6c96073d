import type { Context } from 'hono'
import { type ShopLocation, termsOfShop } from '../data/shop/currencies'
import { callerOf } from './accounts'
import { mainProfileOf, ownProfile } from './profiles'

/** Who shops: a profile, or a guest. Each has a cart, addresses, coupons and orders. */
export interface Buyer {
  readonly id: number | string
  /** Whose coins can be spent. */
  readonly memberId: number | null
  readonly profileId: number | null
  readonly guestToken: string | null
  /** Where the buyer is served from. */
  readonly location: ShopLocation
  /** In which the servers answer. */
  readonly language: string | undefined
}

/** Nobody reaches what belongs to another family, or to another guest. */
export function buyerIn(c: Context, wantedProfile: number | null): Buyer {
  const caller = callerOf(c)
  const common = { location: locationOf(c.req.header('user-country')), language: c.req.header('language') }
  if (caller.kind === 'guest') {
    return { ...common, id: caller.uuid, memberId: null, profileId: null, guestToken: caller.uuid }
  }
  const { member } = caller
  const { profileId } = wantedProfile === null ? mainProfileOf(member) : ownProfile(member, wantedProfile)
  return { ...common, id: profileId, memberId: member.memberId, profileId, guestToken: null }
}

/** For calls that name the profile in a header only. */
export function buyerOf(c: Context): Buyer {
  const profileId = c.req.header('profile-id')
  return buyerIn(c, profileId ? Number(profileId) : null)
}

const locationOf = (key = 'TH'): ShopLocation => (Object.hasOwn(termsOfShop, key) ? (key as ShopLocation) : 'TH')
