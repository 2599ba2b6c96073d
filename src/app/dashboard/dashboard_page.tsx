import i18next from 'i18next'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { DashboardBloc, Initial, UpgradePackageIsViewed } from '../../state/dashboard_bloc'
import { TabControllers } from '../../state/tab_controllers'
import { useBloc, useBlocListener, useBlocState } from '../../ui/bloc_hooks'
import { DashboardContext } from '../../ui/dashboard_context'
import { showAppAlertDialog } from '../../ui/dialogs/alerts'
import { ShowCaseWidget } from '../../ui/feature_tour/show_case_widget'
import { useSecondBackPressToLeave } from '../../ui/navigation/back_press'
import { colors } from '../../ui/theme'
import type { DashboardPageProperties } from '../shell_routes'
import { useAnnouncements } from './announcements'
import { BarOfTabs } from './bar_of_tabs'
import { PagesOfTabs } from './pages_of_tabs'
import { useProfileInFront } from './profile_in_front'
import { onTapVelmorScan } from './scan_privacy'
import { type TakeTurn, useTurns } from './turns'
import { useUpkeep } from './upkeep'

/**
 * The home of the app: a bar with its tabs, and above it the page of one of them. It begins anew for another profile,
 * so that nobody finds there what belongs to somebody else, such as what a link had to say.
 */
export function DashboardPage(opening: DashboardPageProperties) {
  const { profileId, hasChanged } = useProfileInFront()
  return <DashboardOfProfile key={profileId} {...(hasChanged ? { tab: opening.tab } : opening)} />
}

function DashboardOfProfile({ tab = 'feed', checkPaymentStatus = true, ...opening }: DashboardPageProperties) {
  const controllers = useBloc(() => {
    const dashboard = new DashboardBloc()
    dashboard.add(new Initial({ tab, checkPaymentStatus }))
    return new TabControllers(dashboard)
  })
  return (
    <DashboardContext value={controllers}>
      <ShowCaseWidget>
        <Dashboard controllers={controllers} {...opening} />
      </ShowCaseWidget>
    </DashboardContext>
  )
}

interface DashboardProps extends Omit<DashboardPageProperties, 'tab' | 'checkPaymentStatus'> {
  readonly controllers: TabControllers
}

function Dashboard({ controllers, dialogArguments, opensVelmorScan }: DashboardProps) {
  const { dashboard } = controllers
  const isLoaded = useBlocState(dashboard, ({ status }) => status === 'success')
  useSecondBackPressToLeave()
  useUpkeep(controllers)
  const takeTurn = useTurns()
  useEffect(() => {
    if (!dialogArguments) return
    const { title, message: content } = dialogArguments
    const buttons = [{ label: i18next.t('dialog.closeButton') }]
    return takeTurn(1500, () =>
      showAppAlertDialog({ title, content, buttons, isDismissible: 'byBackButton', testID: 'error_dialog' }),
    )
  }, [dialogArguments, takeTurn])
  useEffect(() => {
    if (opensVelmorScan && isLoaded) return takeTurn(0, () => onTapVelmorScan(dashboard, opensVelmorScan))
  }, [opensVelmorScan, isLoaded, dashboard, takeTurn])
  useAnnouncements(dashboard, takeTurn)
  usePaymentResult(dashboard, takeTurn)

  return (
    <View style={styles.dashboard}>
      <PagesOfTabs dashboard={dashboard} />
      <BarOfTabs controllers={controllers} takeTurn={takeTurn} />
    </View>
  )
}

/** Tells how the payment for the premium upgrade has ended. */
function usePaymentResult(dashboard: DashboardBloc, takeTurn: TakeTurn): void {
  useBlocListener(dashboard, (before, now) => {
    const hasCompleted = now.showPaymentCompletedDialog && !before.showPaymentCompletedDialog
    const hasFailed = now.showPaymentFailedDialog && !before.showPaymentFailedDialog
    if (!hasCompleted && !hasFailed) return
    // Where the user has just tapped something, that comes first.
    takeTurn(300, async () => {
      dashboard.add(new UpgradePackageIsViewed())
      const dialogs = await import('./upgrade_payment_dialogs')
      await (hasCompleted ? dialogs.showPaymentCompletedDialog() : dialogs.showPaymentFailedDialog())
    })
  })
}

const styles = StyleSheet.create({ dashboard: { flex: 1, backgroundColor: colors.background } })
