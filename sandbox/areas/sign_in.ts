import { Hono } from 'hono'
import * as v from 'valibot'
import type { Member } from '../data/people'
import { bodyOf, RefusedCall, success } from '../replies'
import { accounts, endSession, memberOf, memberWith, newMemberToken } from '../world/accounts'
import { changeEach, requireExisting } from '../world/changes'
import { mailLink, redeemCode } from '../world/mails'
import { fullNameOf, mainProfileOf, shortNameOf } from '../world/profiles'

const app = v.picklist(['dna', 'care'])
const credentials = v.object({ username: v.string(), password: v.string(), appName: app })
const newPassword = { newPassword: v.string(), confirmNewPassword: v.string() }

export const calls = new Hono()
  .post('/api/users/sign-in', async (c) => {
    const { username, password } = await bodyOf(c, credentials)
    const member = checkPassword(username, password)
    if (!member.isEmailVerified) throw new RefusedCall('USER_NOT_VERIFIED')
    return success(c, [signIn(member)])
  })
  .get('/api/users/logout', (c) => {
    memberOf(c)
    endSession(c)
    return success(c)
  })
  .get('/api/users/confirm-email/:code', (c) => {
    const member = redeemCode(c.req.param('code'), 'verify-account')
    member.isEmailVerified = true
    return success(c, { token: newMemberToken(member) })
  })
  .post('/api/users/resend-verification-email', async (c) => {
    const { email } = await bodyOf(c, v.object({ email: v.string() }))
    mailLink(c, findMember(email), 'verify-account')
    return success(c)
  })
  .post('/api/users/check-password', async (c) => {
    const { username, password } = await bodyOf(c, credentials)
    return success(c, [signIn(checkPassword(username, password))])
  })
  .post('/api/users/change-password', async (c) => {
    const change = await bodyOf(c, v.object({ username: v.string(), password: v.string(), ...newPassword }))
    checkPassword(change.username, change.password).password = chosenPassword(change)
    return success(c)
  })
  .post('/api/users/forgot-password', async (c) => {
    const { email } = await bodyOf(c, v.object({ email: v.string(), app }))
    mailLink(c, findMember(email), 'reset-password')
    return success(c)
  })
  .post('/users/account/email-reset-password', async (c) => {
    const change = await bodyOf(c, v.object({ ...newPassword, token: v.string() }))
    const password = chosenPassword(change)
    redeemCode(change.token, 'reset-password').password = password
    return success(c)
  })

export const changes = {
  tokens: changeEach(v.picklist(['revoked', 'renewed']), (email, action) => {
    const member = requireExisting(memberWith(email), email)
    for (const [token, session] of accounts.sessionsByToken) {
      if (session.kind !== 'member' || session.member !== member) continue
      if (action === 'revoked') accounts.sessionsByToken.delete(token)
      else session.isDueForRenewal = true
    }
  }),
}

export function signIn(member: Member) {
  const profile = mainProfileOf(member)
  return {
    memberId: member.memberId,
    username: member.email,
    fullName: fullNameOf(profile),
    shortName: shortNameOf(profile),
    token: newMemberToken(member),
  }
}

function findMember(email: string): Member {
  const member = memberWith(email)
  if (!member) throw new RefusedCall('USER_NOT_FOUND')
  return member
}

function checkPassword(email: string, password: string): Member {
  const member = findMember(email)
  if (member.password !== password) throw new RefusedCall('INCORRECT_CREDENTIALS')
  return member
}

function chosenPassword({
  newPassword,
  confirmNewPassword,
}: {
  newPassword: string
  confirmNewPassword: string
}): string {
  if (newPassword.length < 6) throw new RefusedCall('PASSWORD_TOO_SHORT', 'Choose at least 6 characters.')
  if (newPassword !== confirmNewPassword)
    throw new RefusedCall('PASSWORD_MISMATCH', 'The two passwords are not the same.')
  return newPassword
}
