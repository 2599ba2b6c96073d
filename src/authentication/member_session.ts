import type { Account } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import type { Login } from '../api/accounts/sign_in'
import { DioVelmorClient } from '../api/client'
import { accepted } from '../api/load_and_send'
import type { Reply } from '../api/reply'
import { fullNameOf } from '../core/text_format'
import { userRepository } from '../session/user_repository'
import { AuthenticationStatusChanged, authenticationBloc } from './authentication_bloc'
import { makeCurrentProfile } from './current_profile'
import { startSession } from './session_start'

/** What a sign-in, a sign-up or a mailed link says of its member. */
export type SignedIn = Pick<Login, 'token'> & Partial<Login>

/** With whom the member goes on: the one who signed in, or the profile with this id. Without, a choice follows. */
export type FirstProfile = 'own' | number | null

/**
 * Signs a member in on this phone, in place of whoever used it before. What is missing is asked first, so that the
 * session begins complete or not at all: after a refusal or an error everything is as it was, and can be tried again.
 * Where to go on is for the caller to say, who is named as `by`: once the user has left it, nobody is signed in.
 */
export async function startMemberSession(
  signedIn: SignedIn,
  profile: FirstProfile = null,
  by?: { readonly isClosed: boolean },
): Promise<void> {
  const { token } = signedIn
  if (!token) throw new Error('The sign-in has brought no token')

  let record: Account | null = null
  if (profile !== null || !signedIn.memberId || !signedIn.username) {
    record = accepted(await askForProfile(token, profile))
  }
  const memberId = signedIn.memberId ?? record?.memberId
  const username = signedIn.username ?? record?.username
  const lacksProfile = profile !== null && !record?.profileId
  if (!memberId || !username || lacksProfile) throw new Error('The sign-in does not say who it is')

  if (by?.isClosed) throw new Error('The user went elsewhere before the sign-in was complete')
  await userRepository.beginSession({ token, memberId, username, ...namesOf(signedIn, record) })
  if (record && profile !== null) await makeCurrentProfile(record)
  // There was no network at the start, or another member has just been here.
  if (userRepository.country === null) void startSession()
  authenticationBloc().add(new AuthenticationStatusChanged({ status: 'authenticated' }))
}

/**
 * The name of the account that a link is about to sign in, where another member uses the app: ask before you let it.
 */
export async function otherAccountOf(token: string): Promise<string | null> {
  if (userRepository.token === null) return null
  const { data } = await askForProfile(token, null)
  if (!data) throw new Error('The link does not say whose it is')
  return data.memberId !== userRepository.memberId ? data.username : null
}

function askForProfile(token: string, profile: FirstProfile): Promise<Reply<Account | null>> {
  const client = new DioVelmorClient()
  client.token = token
  const accounts = new AccountRepository(client)
  return typeof profile === 'number' ? accounts.getAccountByProfileId(profile) : accounts.getAccount()
}

/** The app greets its member by name, also before a profile is chosen. */
function namesOf({ fullName, shortName }: SignedIn, record: Account | null) {
  if (record) {
    const { firstName, lastName, shortName } = record
    return { firstName, lastName, shortName, fullname: fullNameOf(firstName, lastName) }
  }
  const [firstName, ...others] = fullName?.split(' ') ?? []
  return { firstName, lastName: others.join(' '), shortName, fullname: fullName }
}
