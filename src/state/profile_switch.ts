import type { Account } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import type { SelectProfile } from '../api/accounts/selected_profile'
import { AppRepository } from '../api/app/app_repository'
import { accepted } from '../api/load_and_send'
import { authenticationBloc, UpgradePremium } from '../authentication/authentication_bloc'
import { makeCurrentProfile, rememberCurrentProfile } from '../authentication/current_profile'
import { registerPushToken } from '../authentication/push_registration'
import { initLogger } from '../core/console_log'
import { Listeners } from '../core/listeners'
import { wait } from '../core/wait'
import { userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { notificationSummaryBloc } from './notification_summary_bloc'

const log = initLogger('profile_switch')
const profileListeners = new Listeners()

/** The family has a new person or kit, and no page has waited for the response: lists of profiles are out of date. */
export const onProfilesChanged = profileListeners.add

/** From here on, app and servers go on with this profile. Where the server refuses, it fails and all is as before. */
export async function switchProfile(
  record: Account,
  { accounts = new AccountRepository(), authentication = authenticationBloc() } = {},
): Promise<void> {
  const bringBack = rememberCurrentProfile()
  await makeCurrentProfile(record)
  const { memberId } = userRepository
  const register = () =>
    registerPushToken(accounts).catch((error) => log.error(`Push messages may go astray: ${error}`))
  const registration = register()
  // The answer can bring a new token for the calls that follow.
  await Promise.race([registration, wait(1000)])

  // A link can have signed somebody else in meanwhile, whose session this is now.
  const isSomebodyElse = () => userRepository.memberId !== memberId
  let selected: SelectProfile | null
  try {
    selected = await select(record, accounts)
  } catch (error) {
    if (!isSomebodyElse()) {
      await bringBack()
      void registration.then(register)
    }
    throw error
  }
  if (isSomebodyElse()) throw new Error('somebody else uses the app by now')
  await userRepository.update({ partnerIds: [...(selected?.partnerIds ?? [])] })
  const { isPremium = null, canUpgradePackage = null } = selected ?? {}
  authentication.add(new UpgradePremium({ isPremium, canUpgradePackage }))
  notificationSummaryBloc().setProfileNotifications(record.notifications?.unread ?? 0)
  new AppRepository().switchLanguage(userRepository.locale, record.profileId).catch(() => {})
}

/**
 * Goes on with a profile that the servers have just made, or given a kit: there is nothing left that they could refuse.
 * If the user has left the page `by` meanwhile, such as through a link, the app stays with the current profile.
 */
export async function goOnAs(
  record: Account,
  by: { readonly isClosed: boolean },
  { accounts = new AccountRepository(), authentication = authenticationBloc() } = {},
): Promise<void> {
  // A link can have signed somebody else in meanwhile, whose session this is now.
  if (record.memberId !== null && record.memberId !== userRepository.memberId) return
  if (by.isClosed && record.profileId !== userRepository.profileId) return profileListeners.tell()
  await makeCurrentProfile(record)
  authentication.add(new UpgradePremium(record))
  notificationSummaryBloc().setProfileNotifications(record.notifications?.unread ?? 0)
  // The next start does it again.
  registerPushToken(accounts).catch((error) => log.error(`Push messages may go astray: ${error}`))
}

async function select({ profileId }: Account, accounts: AccountRepository): Promise<SelectProfile | null> {
  if (profileId === null) throw new Error('the profile has no id')
  const selected = accepted(await accounts.selectProfile(profileId))
  void analyticsRepository.logSelectProfileEvent(profileId)
  return selected
}
