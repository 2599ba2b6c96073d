import { AccountRepository } from '../src/api/accounts/account_repository'
import { PublicAccountRepository } from '../src/api/guests/public_account_repository'
import { OmiseCardInput } from '../src/api/payments/omise_card_input'
import { OmiseRepository } from '../src/api/payments/omise_repository'
import { AuthenticationRepository } from '../src/authentication/authentication_repository'
import { setCurrentProfile } from '../src/authentication/current_profile'
import { userRepository } from '../src/session/user_repository'
import { password as usualPassword } from './data/people'

export async function signInAs(email: string, password = usualPassword): Promise<void> {
  const { data } = await new AuthenticationRepository().logInWithEmail(email, password)
  await userRepository.beginSession({ token: data[0]?.token, username: email })
  const account = await new AccountRepository().getAccount()
  if (account.data) await setCurrentProfile(account.data)
}

export async function continueAsGuest(): Promise<void> {
  const device = { fcmToken: 'push-token', deviceInfo: null, appVersion: null, language: 'en' as const }
  const { data } = await new PublicAccountRepository().createPublicAccount(device)
  await userRepository.beginSession({ publicAccountId: data?.uuid, publicAccountToken: data?.token })
}

export function cardInputFor(cardNumber: string): OmiseCardInput {
  const expiry = { expirationMonth: '12', expirationYear: '47' }
  const holder = { firstName: 'Napat', lastName: 'Srisuwan' }
  return new OmiseCardInput({ cardNumber, cardType: null, ...expiry, securityCode: '123', ...holder })
}

export async function createCardToken(cardNumber: string): Promise<string> {
  return (await new OmiseRepository().createToken(cardInputFor(cardNumber))).id ?? ''
}

export const shippingAddress = {
  address: '25 Sukhumvit 39',
  subDistrict: 'Khlong Tan Nuea',
  district: 'Watthana',
  province: 'Bangkok',
  zipCode: '10110',
  phone: '0823344556',
}
