import { PublicAccountRepository } from '../api/guests/public_account_repository'
import { accepted } from '../api/load_and_send'
import { userRepository } from '../session/user_repository'
import { describeDevice } from './push_registration'

export async function createGuestAccount(guests = new PublicAccountRepository()) {
  const device = await describeDevice()
  const data = accepted(await guests.createPublicAccount({ ...device, language: userRepository.locale }))
  if (!data?.token) throw new Error('The server returned no guest account')
  return { publicAccountId: data.uuid, publicAccountToken: data.token }
}
