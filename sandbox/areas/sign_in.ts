import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import * as v from 'valibot'
import { type Area, bodyOf, memberOf, Refusal, success } from '../replies'
import type { Member, World } from '../world'
import { mainProfileOf, shortNameOf } from './profiles'

const credentials = v.object({ username: v.string(), password: v.string(), appName: v.picklist(['dna', 'care']) })

/** How a member gets in and out. */
export const signInArea: Area = (world) =>
  new Hono()
    .post('/api/users/sign-in', async (c) => {
      const { username, password } = await bodyOf(c, credentials)
      const member = findMember(world, username)
      if (member.password !== password) throw new Refusal('INCORRECT_CREDENTIALS', 'Incorrect email or password.')
      if (!member.isEmailVerified) throw new Refusal('USER_NOT_VERIFIED', 'Please verify your email first.')
      return success(c, [signedIn(world, member)])
    })
    .get('/api/users/logout', (c) => {
      memberOf(world, c)
      world.sessions.delete(c.req.header('x-access-token') ?? '')
      return success(c)
    })

export function findMember(world: World, email: string): Member {
  const member = world.members.find((other) => other.email === email.trim().toLowerCase())
  if (!member) throw new Refusal('USER_NOT_FOUND', 'There is no account with this email.')
  return member
}

/** What the app learns at the moment in which somebody is signed in. */
export function signedIn(world: World, member: Member) {
  const profile = mainProfileOf(world, member)
  return {
    memberId: member.memberId,
    username: member.email,
    fullName: `${profile.firstName} ${profile.lastName}`.trim(),
    shortName: shortNameOf(profile),
    token: newMemberToken(world, member),
  }
}

export function newMemberToken(world: World, member: Member): string {
  const token = `member-${randomUUID()}`
  world.sessions.set(token, { kind: 'member', member, isDueForRenewal: false })
  return token
}
