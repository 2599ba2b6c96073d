import { AccountRepository } from '../../api/accounts/account_repository'
import { CareRepository } from '../../api/care/care_repository'
import { DioVelmorClient } from '../../api/client'
import { setCurrentProfile } from '../../authentication/current_profile'
import { startMemberSession } from '../../authentication/member_session'
import { registerPushToken } from '../../authentication/push_registration'
import { userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import type { RouteRequest } from '../../ui/navigation/navigation'
import { LinkError } from './link_target'

/** A Care checkout that a customer opens with a link. The link also signs the customer in. */
export interface CareActivation {
  /** Username. Null if `start` does not switch to another account. */
  readonly accountToSwitchTo: string | null
  /** Signs the customer in, and resolves to the checkout. Closing `page` cancels the sign-in. */
  readonly start: (page: { readonly isClosed: boolean }) => Promise<RouteRequest>
}

/** Loads the data of the checkout, but doesn't sign the customer in yet. */
export async function prepareCareActivation(code: string | undefined): Promise<CareActivation> {
  if (!code) throw new LinkError('code is null')
  const { data } = await new CareRepository().getCarePresubscriptionRegisterData(code)
  const { memberId, profileId, packageName, cycle, accountToken } = data ?? {}
  if (!data || !memberId || !profileId || !packageName || !cycle || !accountToken) {
    throw new LinkError('Applink called care register error')
  }

  const isSignedIn = userRepository.token !== null && userRepository.memberId === memberId
  const client = new DioVelmorClient()
  client.token = isSignedIn ? userRepository.token : accountToken
  const [{ data: account }, { data: packages }] = await Promise.all([
    new AccountRepository(client).getAccountByProfileId(profileId),
    new CareRepository(client).getCarePackages(profileId),
  ])
  const selectedPackage = packages.find(({ name }) => name === packageName)
  if (account?.memberId !== memberId) throw new LinkError('Member id not match')
  if (!selectedPackage?.cycle.some((offer) => offer.cycle === cycle)) throw new LinkError('Package or cycle not found')

  return {
    accountToSwitchTo: userRepository.token !== null && !isSignedIn ? account.username : null,
    start: async (page) => {
      const hasProfileChanged = !isSignedIn || userRepository.profileId !== profileId
      if (!isSignedIn) {
        const { username } = account
        await startMemberSession({ token: accountToken, memberId, username }, profileId, page)
      } else if (hasProfileChanged) {
        await setCurrentProfile(account)
        registerPushToken().catch(logError)
      }
      if (hasProfileChanged) new AccountRepository().selectProfile(profileId).catch(logError)
      const { couponCode: discountCode, isConsultComplete, address } = data
      return {
        route: '/care-subscription',
        values: {
          selectedPackage,
          selectedCycle: cycle,
          selectedProfileId: profileId,
          discountCode,
          forceCheckout: true,
          isConsultComplete,
          address,
        },
      }
    },
  }
}
