import i18next from 'i18next'
import { type ReactNode, useDeferredValue, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context'
import { fromLanguageCode } from '../../api/localized_text'
import { authenticationBloc } from '../../authentication/authentication_bloc'
import { wait } from '../../core/wait'
import { AppConfig } from '../../session/build_settings'
import {
  BannerClosed,
  DashboardBloc,
  DoNotShowAnnouncementBannerChanged,
  Initial,
  isVelmorScanVisible,
  UpgradePackageIsViewed,
  velmorScanTooltip,
} from '../../state/dashboard_bloc'
import { type DashboardTab, dashboardTabs } from '../../state/dashboard_tabs'
import { TabControllers } from '../../state/tab_controllers'
import { showAppAlertDialog } from '../../ui/alerts'
import { useSecondBackPressToLeave } from '../../ui/back_press'
import { useBloc, useBlocListener, useBlocState } from '../../ui/bloc_hooks'
import { DashboardContext } from '../../ui/dashboard_context'
import { ShowCaseWidget, Showcase } from '../../ui/feature_tour/show_case_widget'
import { currentLanguage } from '../../ui/texts'
import { colors } from '../../ui/theme'
import type { DashboardPageProperties } from '../shell_routes'
import { AnnouncementBannerWidget } from './announcement_banner'
import { leaveTour, navigationBarVelmorScanKey, useAnnouncements } from './announcements'
import { ScanButton } from './scan_button'
import { onTapVelmorScan } from './scan_privacy'
import { TabBar } from './tab_bar'
import { TabPages } from './tab_pages'
import { tapTab } from './tab_taps'
import { useUpkeep } from './upkeep'

/** The home of the app: a bar with its tabs, and above it the page of one of them. */
export function DashboardPage({ tab, ...opening }: DashboardPageProperties) {
  const controllers = useBloc(() => {
    const dashboard = new DashboardBloc()
    dashboard.add(new Initial(tab))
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

interface DashboardProps extends Omit<DashboardPageProperties, 'tab'> {
  readonly controllers: TabControllers
}

function Dashboard({ controllers, dialogArguments, opensVelmorScan }: DashboardProps) {
  const { dashboard } = controllers
  const currentTab = useBlocState(dashboard, (state) => state.currentTab)
  // The bar answers at once, also while a large page is being made.
  const shownTab = useDeferredValue(currentTab)
  const isLoaded = useBlocState(dashboard, ({ status }) => status === 'success')
  const hasScan = useBlocState(dashboard, isVelmorScanVisible)
  const mayHaveScan = useBlocState(dashboard, ({ hasKit }) => AppConfig.isDNA && hasKit) && !isLoaded
  const isPremium = useBlocState(authenticationBloc(), ({ user }) => user?.isPremium ?? false)
  useSecondBackPressToLeave()
  useUpkeep(controllers)
  useAnnouncements(dashboard)
  usePaymentResult(dashboard)

  useEffect(() => {
    if (!dialogArguments) return
    const { title, message: content } = dialogArguments
    const buttons = [{ label: i18next.t('dialog.closeButton') }]
    void wait(1500).then(() => {
      if (dashboard.isClosed) return
      void showAppAlertDialog({ title, content, buttons, isDismissible: 'byBackButton', testID: 'error_dialog' })
    })
  }, [dialogArguments, dashboard])
  useEffect(() => {
    if (opensVelmorScan && isLoaded) void onTapVelmorScan(dashboard)
  }, [opensVelmorScan, isLoaded, dashboard])

  return (
    <View style={styles.dashboard}>
      <BelowBanner dashboard={dashboard} tab={shownTab}>
        <TabPages current={shownTab} />
      </BelowBanner>
      <TabBar
        current={currentTab}
        onTap={(tab) => tapTab(tab, controllers)}
        isPremium={isPremium}
        hasCentre={hasScan || mayHaveScan}
        centre={hasScan && <ScanOfMenus dashboard={dashboard} />}
      />
    </View>
  )
}

/** The first two tabs have the news of the operator above them. */
function BelowBanner({ dashboard, tab, children }: BelowBannerProps) {
  const insets = useSafeAreaInsets()
  const { showAnnouncementBanner, bannerContent, doNotShowAgain } = useBlocState(dashboard, (state) => state)
  const hasBanner = showAnnouncementBanner && dashboardTabs().indexOf(tab) < 2
  const language = currentLanguage()
  return (
    <View
      style={[styles.pages, hasBanner && { paddingTop: insets.top }]}
      testID={hasBanner ? 'announcement_banner_container' : undefined}
    >
      {hasBanner && (
        <AnnouncementBannerWidget
          title={fromLanguageCode(bannerContent?.title, language)}
          description={fromLanguageCode(bannerContent?.description, language)}
          doNotShowAgain={doNotShowAgain}
          onClose={() => dashboard.add(new BannerClosed())}
          onDoNotShowAgainChanged={(value) => dashboard.add(new DoNotShowAnnouncementBannerChanged(value))}
        />
      )}
      <SafeAreaInsetsContext value={{ ...insets, bottom: 0, ...(hasBanner && { top: 0 }) }}>
        {children}
      </SafeAreaInsetsContext>
    </View>
  )
}

interface BelowBannerProps {
  readonly dashboard: DashboardBloc
  readonly tab: DashboardTab
  readonly children: ReactNode
}

/** The button for the scan of menus, at which the feature tour can point. */
function ScanOfMenus({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const { t } = useTranslation()
  const icon = useBlocState(dashboard, (state) => state.velmorScanPrivacyData?.velmorScanIcon)
  const { title, description } = useBlocState(dashboard, velmorScanTooltip)?.action ?? {}
  const language = currentLanguage()
  return (
    <Showcase
      stepKey={navigationBarVelmorScanKey}
      title={fromLanguageCode(title, language)}
      description={fromLanguageCode(description, language)}
      closeText={t('velmorScan.close')}
      onTargetTap={() => {
        leaveTour(dashboard, 'tap_velmor_scan_from_tooltip')
        void onTapVelmorScan(dashboard)
      }}
      onClose={() => leaveTour(dashboard, 'tap_close_tooltip')}
    >
      <ScanButton icon={icon} onPress={() => void onTapVelmorScan(dashboard)} />
    </Showcase>
  )
}

/** Tells how the payment for the premium upgrade has ended. */
function usePaymentResult(dashboard: DashboardBloc): void {
  useBlocListener(dashboard, async (before, now) => {
    const hasCompleted = now.showPaymentCompletedDialog && !before.showPaymentCompletedDialog
    const hasFailed = now.showPaymentFailedDialog && !before.showPaymentFailedDialog
    if (!hasCompleted && !hasFailed) return
    dashboard.add(new UpgradePackageIsViewed())
    const dialogs = await import('./upgrade_payment_dialogs')
    await (hasCompleted ? dialogs.showPaymentCompletedDialog() : dialogs.showPaymentFailedDialog())
  })
}

const styles = StyleSheet.create({
  dashboard: { flex: 1, backgroundColor: colors.background },
  pages: { flex: 1, backgroundColor: colors.primarySoft },
})
