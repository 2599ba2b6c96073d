import type { Login } from '../api/accounts/sign_in'
import { fullNameOf } from '../core/text_format'
import type { AuthenticationRepository } from './authentication_repository'

export interface NewMember {
  readonly email: string
  readonly password: string
  readonly firstName: string
  readonly lastName: string
}

/** Checks after a failed sign-up whether the server has created the account. */
export async function findNewAccount(
  authentication: AuthenticationRepository,
  { email, password, firstName, lastName }: NewMember,
  wasUnanswered: boolean,
): Promise<Login | null> {
  const { data } = await authentication.logInWithEmail(email, password)
  const [member] = data
  // If the server has refused the sign-up, the account may belong to another person. So compare the names.
  const isNewMember = wasUnanswered || member?.fullName?.trim() === fullNameOf(firstName.trim(), lastName.trim())
  return member && isNewMember ? member : null
}
