import type { Context } from 'hono'
import type { Language } from '../../src/core/language'
import { type ShopLocation, shopTermsByRegion } from '../data/shop/terms'
import { requestLanguage } from '../replies'
import { callerOf } from './accounts'
import { mainProfileOf, ownProfile } from './profiles'

/** A profile or a guest. */
export interface Buyer {
  readonly id: number | string
  /** Null for guests. */
  readonly memberId: number | null
  readonly profileId: number | null
  readonly guestToken: string | null
  readonly location: ShopLocation
  readonly language: Language
}

/** If `requestedProfileId` is null, the main profile of the member is the buyer. */
export function buyerWithProfile(c: Context, requestedProfileId: number | null): Buyer {
  const caller = callerOf(c)
  const common = { location: locationOf(c.req.header('user-country')), language: requestLanguage(c) }
  if (caller.kind === 'guest') {
    return { ...common, id: caller.uuid, memberId: null, profileId: null, guestToken: caller.uuid }
  }
  const { member } = caller
  const { profileId } = requestedProfileId === null ? mainProfileOf(member) : ownProfile(member, requestedProfileId)
  return { ...common, id: profileId, memberId: member.memberId, profileId, guestToken: null }
}

/** Like `buyerWithProfile`, but reads the profile ID from a header of the request. */
export function buyerOf(c: Context): Buyer {
  const profileId = c.req.header('profile-id')
  return buyerWithProfile(c, profileId ? Number(profileId) : null)
}

const locationOf = (key = 'TH'): ShopLocation => (Object.hasOwn(shopTermsByRegion, key) ? (key as ShopLocation) : 'TH')
