/*
 * Keeps the members and the sessions that identify callers. A token from `newGuest` or
 * `newMemberToken` leads `callerOf` to its session through the `x-access-token` header, and
 * `memberOf` narrows that to a signed-in member. Both answer with a 401 error if they find no
 * suitable session.
 */
import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { type Member, members, type Profile } from '../data/people'
import { httpError, RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'

type Session =
  | { readonly kind: 'guest'; readonly uuid: string }
  | { readonly kind: 'member'; readonly member: Member; isDueForRenewal: boolean }

/**
 * The seed members are cloned, so that added or edited accounts do not change the imported data.
 */
export const accounts = resettableState(() => ({
  members: structuredClone(members),
  sessionsByToken: new Map<string, Session>(),
}))

export function callerOf(c: Context): Session {
  const session = accounts.sessionsByToken.get(c.req.header('x-access-token') ?? '')
  if (session) return session
  throw httpError(401, { auth: false, message: 'Failed to authenticate token.' })
}

export function memberOf(c: Context): Member {
  const caller = callerOf(c)
  if (caller.kind === 'member') return caller.member
  throw httpError(401, { auth: false, message: 'Please sign in first.' })
}

export function newGuest(): { readonly uuid: string; readonly token: string } {
  const uuid = randomUUID()
  const token = `guest-${uuid}`
  accounts.sessionsByToken.set(token, { kind: 'guest', uuid })
  return { uuid, token }
}

export function newMemberToken(member: Member): string {
  const token = `member-${randomUUID()}`
  accounts.sessionsByToken.set(token, { kind: 'member', member, isDueForRenewal: false })
  return token
}

export function endSession(c: Context): void {
  accounts.sessionsByToken.delete(c.req.header('x-access-token') ?? '')
}

export function memberWith(email: string): Member | undefined {
  // Only the argument is normalized, so a stored email must already be trimmed and in lower case
  // to match.
  return accounts.members.find((member) => member.email === email.trim().toLowerCase())
}

/**
 * Throws instead of returning undefined, so callers can use the result without a check.
 */
export function ownerOf(profile: Pick<Profile, 'memberId'>): Member {
  const owner = accounts.members.find(({ memberId }) => memberId === profile.memberId)
  if (owner) return owner
  throw new RefusedCall('USER_NOT_FOUND', 'This account does not exist.')
}

export function addMember(account: Omit<Member, 'memberId'>): Member {
  if (memberWith(account.email)) throw new RefusedCall('EMAIL_ALREADY_EXISTS', 'Email already exists')
  const member = { memberId: newId(), ...account }
  accounts.members.push(member)
  return member
}
