import { AccountRepository, type FcmReply } from '../api/accounts/account_repository'
import type { PushDevice } from '../api/accounts/push_registration'
import { initLogger } from '../core/console_log'
import { withinTime } from '../core/wait'
import { isInternetReachable } from '../platform/network'
import { pushMessaging } from '../platform/push_messaging'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'

/** Where the push service can't be reached, it may never answer. The app goes on without. */
const PATIENCE = 3000

const log = initLogger('push_registration')

let underWay = Promise.resolve()

/**
 * Tells the server where the current profile, or the guest, gets push messages. The server uses the occasion to
 * renew the member's token.
 */
export function registerPushToken(accounts = new AccountRepository()): Promise<FcmReply> {
  const registration = register(accounts)
  underWay = Promise.allSettled([underWay, registration]).then(() => {})
  return registration
}

/** Ends when no new token is on its way any more. */
export const renewalsSettled = (): Promise<void> => underWay

async function register(accounts: AccountRepository): Promise<FcmReply> {
  const device = await describeDevice()
  if (userRepository.isGuest) return accounts.registerGuestFcm(device)

  const { token, profileId } = userRepository
  const reply = await accounts.registerFcm({ ...device, profileId })
  if (reply.message === 'Renewed' && reply.token && userRepository.token === token) {
    log.info('The server has renewed the token of the member')
    await userRepository.update({ token: reply.token })
  }
  return reply
}

/** This phone, as the servers know it. */
export async function describeDevice(): Promise<PushDevice> {
  userRepository.fcmToken ??= await askForPushToken()
  const { fcmToken, appVersion, deviceModel } = userRepository
  return { fcmToken, appVersion, deviceInfo: deviceModel }
}

async function askForPushToken(): Promise<string | null> {
  try {
    return await withinTime(PATIENCE, pushMessaging.token())
  } catch (error) {
    if (await isInternetReachable()) void logError(`can't get fcmToken from Firebase: ${error}`)
    return null
  }
}
