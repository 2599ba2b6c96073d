import { AppConfig } from '../../../session/build_settings'
import { isWebShopCustomer } from '../../../state/web_shop'
import { openTab } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import type { Profile } from './switch_profile_bloc'

export function openNextPage(profile: Profile, from: string | undefined, hasPaidConsultation: boolean): void {
  if (AppConfig.isDNA) openDnaPage(profile)
  else openCarePage(profile, from, hasPaidConsultation)
}

function openDnaPage({ kitId }: Profile): void {
  openTab(kitId !== null || isWebShopCustomer() ? 'feed' : 'marketplace')
}

function openCarePage(
  { careMemberId, isQuizDone }: Profile,
  from: string | undefined,
  hasPaidConsultation: boolean,
): void {
  const isMember = careMemberId !== null
  if (from === '/care/quiz') {
    if (isMember && isQuizDone) openTab('care')
    else void push('/care/quiz-continue', { from: 'switch-profile' })
  } else if (isMember || hasPaidConsultation) {
    openTab('care')
  } else {
    void push('/care/quiz-start', { from: 'switch-profile' })
  }
}
