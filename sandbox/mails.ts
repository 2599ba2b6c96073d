import { randomUUID } from 'node:crypto'
import { Refusal } from './replies'
import type { MailPurpose, Member, World } from './world'

const subjects: Readonly<Record<MailPurpose, string>> = {
  'verify-account': 'Please confirm your email',
  'reset-password': 'Choose a new password',
}

/** Puts a mail into the outbox whose link opens the app at this purpose. */
export function mailLink(world: World, member: Member, purpose: MailPurpose, requestUrl: string): void {
  const code = purpose === 'reset-password' ? resetToken(member) : randomUUID()
  world.mailedCodes.set(code, { member, purpose })
  world.outbox.push({
    to: member.email,
    subject: subjects[purpose],
    link: new URL(`/${purpose}/${code}`, requestUrl).href,
  })
}

/** Whom the link was sent to. It can be used once. */
export function redeemCode(world: World, code: string, purpose: MailPurpose): Member {
  const mailed = world.mailedCodes.get(code)
  if (mailed?.purpose !== purpose)
    throw new Refusal('INVALID_TOKEN', 'This link has expired. Please ask for a new one.')
  world.mailedCodes.delete(code)
  return mailed.member
}

/** The app reads from it whose password is about to change. */
function resetToken({ email }: Member): string {
  const parts = [
    { alg: 'HS256', typ: 'JWT' },
    { username: email, jti: randomUUID() },
  ]
  const [header, payload] = parts.map((part) => Buffer.from(JSON.stringify(part)).toString('base64url'))
  return `${header}.${payload}.${Buffer.from('signature of the sandbox').toString('base64url')}`
}
