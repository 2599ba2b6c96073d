import { PublicAccountRepository } from '../api/guests/public_account_repository'
import { userRepository } from '../session/user_repository'
import { describeDevice } from './push_registration'

/** Has the servers make an account for a guest. Answers what the session keeps of it. */
export async function createGuestAccount(guests = new PublicAccountRepository()) {
  const device = await describeDevice()
  const { isSuccess, data, message } = await guests.createPublicAccount({ ...device, language: userRepository.locale })
  if (!isSuccess || !data?.token) throw new Error(message ?? 'no account')
  return { publicAccountId: data.uuid, publicAccountToken: data.token }
}
