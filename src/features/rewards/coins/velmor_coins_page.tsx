import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { Icon } from '../../../ui/icon'
import { goHome } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { BalanceCard } from '../balance_card'
import { OnReferralLoaded, ReferralBloc } from '../referral_bloc'
import { RewardGrid } from '../reward_grid'

export const VelmorCoins = () => (useSession((user) => user.isGuest) ? <ForMembersOnly /> : <VelmorCoinsPage />)

function VelmorCoinsPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ReferralBloc())
  const load = () => bloc.add(new OnReferralLoaded())
  useEffect(() => bloc.add(new OnReferralLoaded()), [bloc])
  const { status, errorMessage, privilege, rewards } = useBlocState(bloc, (state) => state)
  return (
    <Page title={t('velmorCoinsPage.title')}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <ScrollContent onRefresh={load} style={styles.content}>
            <BalanceCard coinAmount={privilege?.coinAmount}>
              <Tappable role="button" onPress={() => void push('/velmor-coins-history-page')} style={styles.history}>
                <Text kind="button" color="onPrimary">
                  {t('velmorCoinsRedeem.history')}
                </Text>
                <Icon name="forward" size={16} color={colors.onPrimary} />
              </Tappable>
            </BalanceCard>
            <RewardGrid rewards={rewards} coinAmount={privilege?.coinAmount ?? null} onReturn={load} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function ForMembersOnly() {
  const { t } = useTranslation()
  useEffect(() => void showSignInNotice(), [])
  return <Page title={t('velmorCoinsPage.title')}>{null}</Page>
}

async function showSignInNotice(): Promise<void> {
  const t = i18next.t
  const isClosed = await showAppAlertDialog<boolean>({
    title: t('velmorCoinCannotBeUsed'),
    content: t('pleaseLoginToUseVelmorCoins'),
    buttons: [{ label: t('dialog.closeButton'), answer: true }],
    isDismissible: false,
  })
  if (isClosed) goHome()
}

const styles = StyleSheet.create({
  content: { gap: space.l },
  history: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.m,
    paddingRight: 12,
    borderRadius: radius.round,
    backgroundColor: '#FFFFFF26',
  },
})
