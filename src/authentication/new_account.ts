import type { Login } from '../api/accounts/sign_in'
import { fullNameOf } from '../core/text_format'
import type { AuthenticationRepository } from './authentication_repository'

export interface NewMember {
  readonly email: string
  readonly password: string
  readonly firstName: string
  readonly lastName: string
}

/** After a failed sign-up, signs in to check whether the server has created the account. Returns null if it has not. */
export async function findNewAccount(
  authentication: AuthenticationRepository,
  { email, password, firstName, lastName }: NewMember,
  wasUnanswered: boolean,
): Promise<Login | null> {
  const { data } = await authentication.logInWithEmail(email, password)
  const [member] = data
  if (!member) return null
  const hasSameName = member.fullName?.trim() === fullNameOf(firstName.trim(), lastName.trim())
  return wasUnanswered || hasSameName ? member : null
}
