import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import * as v from 'valibot'
import { mailLink, redeemCode } from '../mails'
import { type Area, bodyOf, endSession, memberOf, Refusal, success } from '../replies'
import type { Member, World } from '../world'
import { mainProfileOf, shortNameOf } from './profiles'

const app = v.picklist(['dna', 'care'])
const credentials = v.object({ username: v.string(), password: v.string(), appName: app })
const newPassword = { newPassword: v.string(), confirmNewPassword: v.string() }

/** How a member gets in and out, and what happens when the password is forgotten. */
export const signInArea: Area = (world) =>
  new Hono()
    .post('/api/users/sign-in', async (c) => {
      const { username, password } = await bodyOf(c, credentials)
      const member = checkPassword(world, username, password)
      if (!member.isEmailVerified) throw new Refusal('USER_NOT_VERIFIED', 'Please confirm your email first.')
      return success(c, [signIn(world, member)])
    })
    .get('/api/users/logout', (c) => {
      memberOf(world, c)
      endSession(world, c)
      return success(c)
    })
    .get('/api/users/confirm-email/:code', (c) => {
      const member = redeemCode(world, c.req.param('code'), 'verify-account')
      member.isEmailVerified = true
      return success(c, { token: newMemberToken(world, member) })
    })
    .post('/api/users/resend-verification-email', async (c) => {
      const { email } = await bodyOf(c, v.object({ email: v.string() }))
      mailLink(world, findMember(world, email), 'verify-account', c.req.url)
      return success(c)
    })
    .post('/api/users/check-password', async (c) => {
      const { username, password } = await bodyOf(c, credentials)
      return success(c, [signIn(world, checkPassword(world, username, password))])
    })
    .post('/api/users/change-password', async (c) => {
      const change = await bodyOf(c, v.object({ username: v.string(), password: v.string(), ...newPassword }))
      checkPassword(world, change.username, change.password).password = chosenPassword(change)
      return success(c)
    })
    .post('/api/users/forgot-password', async (c) => {
      const { email } = await bodyOf(c, v.object({ email: v.string(), app }))
      mailLink(world, findMember(world, email), 'reset-password', c.req.url)
      return success(c)
    })
    // This one belongs to the member site, not to the API.
    .post('/users/account/email-reset-password', async (c) => {
      const change = await bodyOf(c, v.object({ ...newPassword, token: v.string() }))
      const password = chosenPassword(change)
      redeemCode(world, change.token, 'reset-password').password = password
      return success(c)
    })

export function newMemberToken(world: World, member: Member): string {
  const token = `member-${randomUUID()}`
  world.sessions.set(token, { kind: 'member', member, isDueForRenewal: false })
  return token
}

export function signIn(world: World, member: Member) {
  const profile = mainProfileOf(world, member)
  return {
    memberId: member.memberId,
    username: member.email,
    fullName: `${profile.firstName} ${profile.lastName}`.trim(),
    shortName: shortNameOf(profile),
    token: newMemberToken(world, member),
  }
}

function findMember(world: World, email: string): Member {
  const member = world.members.find((other) => other.email === email.trim().toLowerCase())
  if (!member) throw new Refusal('USER_NOT_FOUND', 'There is no account with this email.')
  return member
}

function checkPassword(world: World, email: string, password: string): Member {
  const member = findMember(world, email)
  if (member.password !== password) throw new Refusal('INCORRECT_CREDENTIALS', 'The email or the password is wrong.')
  return member
}

function chosenPassword({
  newPassword,
  confirmNewPassword,
}: {
  newPassword: string
  confirmNewPassword: string
}): string {
  if (newPassword.length < 6) throw new Refusal('PASSWORD_TOO_SHORT', 'Choose at least 6 characters.')
  if (newPassword !== confirmNewPassword) throw new Refusal('PASSWORD_MISMATCH', 'The two passwords are not the same.')
  return newPassword
}
