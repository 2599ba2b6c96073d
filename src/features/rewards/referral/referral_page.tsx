import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { push } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { space, touchTarget } from '../../../ui/theme'
import { BalanceCard } from '../balance_card'
import { OnReferralLoaded, ReferralBloc } from '../referral_bloc'
import { RewardGrid } from '../reward_grid'
import { Invitation } from './invitation'

export function Referral() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ReferralBloc())
  const load = () => bloc.add(new OnReferralLoaded())
  useEffect(() => {
    void analyticsRepository.logEvent('view_referral_page')
    bloc.add(new OnReferralLoaded())
  }, [bloc])
  const { status, errorMessage, privilege, rewards } = useBlocState(bloc, (state) => state)
  return (
    <Page title={t('profilePage.referYourFriends')} actions={<HistoryButton />}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <ScrollContent onRefresh={load} style={styles.content}>
            {privilege && <Invitation privilege={privilege} />}
            <BalanceCard coinAmount={privilege?.coinAmount}>
              <Image source={require('../../../../assets/images/refer-friends.png')} alt="" style={styles.friends} />
            </BalanceCard>
            <RewardGrid rewards={rewards} coinAmount={privilege?.coinAmount ?? null} onReturn={load} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function HistoryButton() {
  const { t } = useTranslation()
  function open(): void {
    void analyticsRepository.logEvent('view_referral_history_page')
    void push('/history-of-invitations-page')
  }
  return (
    <Tappable role="button" onPress={open} style={styles.history}>
      <Text kind="button" color="primary">
        {t('profilePage.historyReferral')}
      </Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.l },
  friends: { width: 132, height: 88, marginVertical: -space.s, marginRight: -space.s },
  history: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: 12 },
})
