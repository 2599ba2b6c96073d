import i18next from 'i18next'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { DashboardBloc, Initial, UpgradePackageIsViewed } from '../../state/dashboard_bloc'
import { TabControllers } from '../../state/tab_controllers'
import { useBloc, useBlocListener, useBlocState } from '../../ui/bloc_hooks'
import { DashboardContext } from '../../ui/dashboard_context'
import { showAppAlertDialog } from '../../ui/dialogs/alerts'
import { ShowCaseWidget } from '../../ui/feature_tour/show_case_widget'
import { useDoubleBackToExit } from '../../ui/navigation/back_press'
import { colors } from '../../ui/theme'
import type { DashboardPageProperties } from '../shell_routes'
import { useAnnouncements } from './announcements'
import { DashboardContent } from './dashboard_content'
import { useDashboardProfile } from './dashboard_profile'
import { useDashboardRefresh } from './dashboard_refresh'
import { DashboardTabBar } from './dashboard_tab_bar'
import { type EnqueueDialog, useDialogQueue } from './dialog_queue'
import { onTapVelmorScan } from './scan_privacy'

/** After a switch to another profile, all arguments except `tab` are outdated. */
export function DashboardPage(args: DashboardPageProperties) {
  const { profileId, hasChanged } = useDashboardProfile()
  return <DashboardOfProfile key={profileId} {...(hasChanged ? { tab: args.tab } : args)} />
}

function DashboardOfProfile({ tab = 'feed', checkPaymentStatus = true, ...others }: DashboardPageProperties) {
  const controllers = useBloc(() => {
    const dashboard = new DashboardBloc()
    dashboard.add(new Initial({ tab, checkPaymentStatus }))
    return new TabControllers(dashboard)
  })
  return (
    <DashboardContext value={controllers}>
      <ShowCaseWidget>
        <Dashboard controllers={controllers} {...others} />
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
  useDoubleBackToExit()
  useDashboardRefresh(controllers)
  const enqueueDialog = useDialogQueue()
  useEffect(() => {
    if (!dialogArguments) return
    const { title, message: content } = dialogArguments
    const buttons = [{ label: i18next.t('dialog.closeButton') }]
    return enqueueDialog(1500, () =>
      showAppAlertDialog({ title, content, buttons, isDismissible: 'byBackButton', testID: 'error_dialog' }),
    )
  }, [dialogArguments, enqueueDialog])
  useEffect(() => {
    if (opensVelmorScan && isLoaded) return enqueueDialog(0, () => onTapVelmorScan(dashboard, opensVelmorScan))
  }, [opensVelmorScan, isLoaded, dashboard, enqueueDialog])
  useAnnouncements(dashboard, enqueueDialog)
  usePaymentResult(dashboard, enqueueDialog)

  return (
    <View style={styles.dashboard}>
      <DashboardContent dashboard={dashboard} />
      <DashboardTabBar controllers={controllers} enqueueDialog={enqueueDialog} />
    </View>
  )
}

function usePaymentResult(dashboard: DashboardBloc, enqueueDialog: EnqueueDialog): void {
  useBlocListener(dashboard, (before, now) => {
    const hasCompleted = now.showPaymentCompletedDialog && !before.showPaymentCompletedDialog
    const hasFailed = now.showPaymentFailedDialog && !before.showPaymentFailedDialog
    if (!hasCompleted && !hasFailed) return
    // Wait, because another page may be opening at the same time.
    enqueueDialog(300, async () => {
      dashboard.add(new UpgradePackageIsViewed())
      const dialogs = await import('./upgrade_payment_dialogs')
      await (hasCompleted ? dialogs.showPaymentCompletedDialog() : dialogs.showPaymentFailedDialog())
    })
  })
}

const styles = StyleSheet.create({ dashboard: { flex: 1, backgroundColor: colors.background } })
