import type { Account } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import type { Login } from '../api/accounts/sign_in'
import { DioVelmorClient } from '../api/client'
import { accepted } from '../api/load_and_send'
import type { Reply } from '../api/reply'
import { fullNameOf } from '../core/text_format'
import { userRepository } from '../session/user_repository'
import { AuthenticationStatusChanged, authenticationBloc } from './authentication_bloc'
import { setCurrentProfile } from './current_profile'
import { startSession } from './session_start'

/** Login data of a member. Only the token is always known. */
export type SignedIn = Pick<Login, 'token'> & Partial<Login>

/** "own" is the member's own profile, and a number is a profile ID. If null, the user selects a profile later. */
export type FirstProfile = 'own' | number | null

/**
 * Signs a member in. If this fails, the previous user stays signed in.
 *
 * @param page If this page closes in the meantime, the sign-in is canceled.
 */
export async function startMemberSession(
  signedIn: SignedIn,
  profile: FirstProfile = null,
  page?: { readonly isClosed: boolean },
): Promise<void> {
  const { token } = signedIn
  if (!token) throw new Error('The response contains no token')

  let record: Account | null = null
  if (profile !== null || !signedIn.memberId || !signedIn.username) {
    record = accepted(await fetchProfile(token, profile))
  }
  const memberId = signedIn.memberId ?? record?.memberId
  const username = signedIn.username ?? record?.username
  const lacksProfile = profile !== null && !record?.profileId
  if (!memberId || !username || lacksProfile) throw new Error('The response does not identify the member')

  if (page?.isClosed) throw new Error('The user closed the page during the sign-in')
  await userRepository.beginSession({ token, memberId, username, ...namesOf(signedIn, record) })
  if (record && profile !== null) await setCurrentProfile(record)
  const hasRegion = userRepository.country !== null
  if (!hasRegion) void startSession()
  authenticationBloc().add(new AuthenticationStatusChanged({ status: 'authenticated' }))
}

/**
 * If a sign-in with `token` would switch to another account, resolves to the username of that account. Otherwise,
 * resolves to null.
 */
export async function usernameOfOtherAccount(token: string): Promise<string | null> {
  if (userRepository.token === null) return null
  const { data } = await fetchProfile(token, null)
  if (!data) throw new Error('The server returned no account for the token')
  return data.memberId !== userRepository.memberId ? data.username : null
}

function fetchProfile(token: string, profile: FirstProfile): Promise<Reply<Account | null>> {
  const client = new DioVelmorClient()
  client.token = token
  const accounts = new AccountRepository(client)
  return typeof profile === 'number' ? accounts.getAccountByProfileId(profile) : accounts.getAccount()
}

function namesOf({ fullName, shortName }: SignedIn, record: Account | null) {
  if (record) {
    const { firstName, lastName, shortName } = record
    return { firstName, lastName, shortName, fullname: fullNameOf(firstName, lastName) }
  }
  const [firstName, ...others] = fullName?.split(' ') ?? []
  return { firstName, lastName: others.join(' '), shortName, fullname: fullName }
}
