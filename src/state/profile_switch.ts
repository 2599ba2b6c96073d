import type { Account } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import type { SelectProfile } from '../api/accounts/selected_profile'
import { AppRepository } from '../api/app/app_repository'
import { accepted } from '../api/load_and_send'
import { authenticationBloc, UpgradePremium } from '../authentication/authentication_bloc'
import { rememberCurrentProfile, setCurrentProfile } from '../authentication/current_profile'
import { registerPushToken } from '../authentication/push_registration'
import { initLogger } from '../core/console_log'
import { Listeners } from '../core/listeners'
import { wait } from '../core/wait'
import { userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { notificationSummaryBloc } from './notification_summary_bloc'

const log = initLogger('profile_switch')
const profileListeners = new Listeners()

/** Calls the listener when the list of profiles must be reloaded. */
export const onProfilesChanged = profileListeners.add

/** Selects another profile. If the request fails, restores the previous profile and rejects. */
export async function switchProfile(
  record: Account,
  { accounts = new AccountRepository(), authentication = authenticationBloc() } = {},
): Promise<void> {
  const restoreProfile = rememberCurrentProfile()
  await setCurrentProfile(record)
  const { memberId } = userRepository
  const register = () =>
    registerPushToken(accounts).catch((error) => log.error(`The push registration failed: ${error}`))
  const registration = register()
  // The response can contain a new access token. Wait for the response, but not longer than one second.
  await Promise.race([registration, wait(1000)])

  const hasMemberChanged = () => userRepository.memberId !== memberId
  let selected: SelectProfile | null
  try {
    selected = await select(record, accounts)
  } catch (error) {
    if (!hasMemberChanged()) {
      await restoreProfile()
      void registration.then(register)
    }
    throw error
  }
  if (hasMemberChanged()) throw new Error('Another member has signed in')
  await userRepository.update({ partnerIds: [...(selected?.partnerIds ?? [])] })
  const { isPremium = null, canUpgradePackage = null } = selected ?? {}
  authentication.add(new UpgradePremium({ isPremium, canUpgradePackage }))
  notificationSummaryBloc().setProfileNotifications(record.notifications?.unread ?? 0)
  new AppRepository().switchLanguage(userRepository.locale, record.profileId).catch(() => {})
}

/** Selects a new or changed profile. If the user has already closed `page`, the current profile stays selected. */
export async function continueWithProfile(
  record: Account,
  page: { readonly isClosed: boolean },
  { accounts = new AccountRepository(), authentication = authenticationBloc() } = {},
): Promise<void> {
  const hasMemberChanged = record.memberId !== null && record.memberId !== userRepository.memberId
  if (hasMemberChanged) return
  if (page.isClosed && record.profileId !== userRepository.profileId) return profileListeners.notify()
  await setCurrentProfile(record)
  authentication.add(new UpgradePremium(record))
  notificationSummaryBloc().setProfileNotifications(record.notifications?.unread ?? 0)
  // After a failure, the app repeats the registration at the next start.
  registerPushToken(accounts).catch((error) => log.error(`The push registration failed: ${error}`))
}

async function select({ profileId }: Account, accounts: AccountRepository): Promise<SelectProfile | null> {
  if (profileId === null) throw new Error('The profile has no ID')
  const selected = accepted(await accounts.selectProfile(profileId))
  void analyticsRepository.logSelectProfileEvent(profileId)
  return selected
}
