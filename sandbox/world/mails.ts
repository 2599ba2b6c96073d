import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { siteOf } from '../build_settings'
import type { Member } from '../data/people'
import { RefusedCall } from '../replies'
import { resettableState } from './resettable_state'

type MailPurpose = 'verify-account' | 'reset-password'

export interface Mail {
  readonly to: string
  readonly subject: string
  readonly link: string
}

export const mails = resettableState(() => ({
  outbox: [] as Mail[],
  /** Codes in the emailed links. Each code works once. */
  codes: new Map<string, { readonly member: Member; readonly purpose: MailPurpose }>(),
}))

const subjects: Readonly<Record<MailPurpose, string>> = {
  'verify-account': 'Please confirm your email',
  'reset-password': 'Choose a new password',
}

/** Emails a link to the member. The link opens the app that has sent the request: Velmor or Velmor Care. */
export function mailLink(c: Context, member: Member, purpose: MailPurpose): void {
  const site = siteOf(c.req.header('app-name') === 'care' ? 'care' : 'dna', Number(new URL(c.req.url).port))
  const code = purpose === 'reset-password' ? resetToken(member) : randomUUID()
  mails.codes.set(code, { member, purpose })
  mails.outbox.push({
    to: member.email,
    subject: subjects[purpose],
    link: `${site}/${purpose}/${code}`,
  })
}

export function redeemCode(code: string, purpose: MailPurpose): Member {
  const mailed = mails.codes.get(code)
  if (mailed?.purpose !== purpose) throw new RefusedCall('INVALID_TOKEN')
  mails.codes.delete(code)
  return mailed.member
}

/** Returns a JWT from which the app reads the username. */
function resetToken({ email }: Member): string {
  const parts = [
    { alg: 'HS256', typ: 'JWT' },
    { username: email, jti: randomUUID() },
  ]
  const [header, payload] = parts.map((part) => Buffer.from(JSON.stringify(part)).toString('base64url'))
  return `${header}.${payload}.${Buffer.from('signature of the sandbox').toString('base64url')}`
}
