import { AccountRepository, type FcmReply, hasRenewedToken } from '../api/accounts/account_repository'
import type { PushDevice } from '../api/accounts/push_registration'
import { initLogger } from '../core/console_log'
import { withTimeout } from '../core/wait'
import { isInternetReachable } from '../platform/network'
import { pushMessaging } from '../platform/push_messaging'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'

/** If the push service can't be reached, `pushMessaging.token()` may never settle. */
const PUSH_TOKEN_TIMEOUT_MS = 3000

const log = initLogger('push_registration')

let pendingRegistrations = Promise.resolve()

/** Registers this device for push messages. The response can contain a new access token. */
export function registerPushToken(accounts = new AccountRepository()): Promise<FcmReply> {
  const registration = register(accounts)
  pendingRegistrations = Promise.allSettled([pendingRegistrations, registration]).then(() => {})
  return registration
}

/** Resolves when no registration is in progress. Until then, a response can still replace the access token. */
export const registrationsSettled = (): Promise<void> => pendingRegistrations

async function register(accounts: AccountRepository): Promise<FcmReply> {
  const device = await describeDevice()
  if (userRepository.isGuest) return accounts.registerGuestFcm(device)

  const { token, profileId } = userRepository
  const reply = await accounts.registerFcm({ ...device, profileId })
  if (hasRenewedToken(reply) && reply.token && userRepository.token === token) {
    log.info('The server has renewed the token of the member')
    await userRepository.update({ token: reply.token })
  }
  return reply
}

export async function describeDevice(): Promise<PushDevice> {
  userRepository.fcmToken ??= await getPushToken()
  const { fcmToken, appVersion, deviceModel } = userRepository
  return { fcmToken, appVersion, deviceInfo: deviceModel }
}

async function getPushToken(): Promise<string | null> {
  try {
    return await withTimeout(PUSH_TOKEN_TIMEOUT_MS, pushMessaging.token())
  } catch (error) {
    if (await isInternetReachable()) void logError(`can't get fcmToken from Firebase: ${error}`)
    return null
  }
}
