import { useCallback } from 'react'
import { useTranslation } from 'react-i18next'
import { fromLanguageCode } from '../../api/localized_text'
import { AppConfig } from '../../session/build_settings'
import { type DashboardBloc, isVelmorScanVisible, velmorScanTooltip } from '../../state/dashboard_bloc'
import type { DashboardTab } from '../../state/dashboard_tabs'
import type { TabControllers } from '../../state/tab_controllers'
import { useBlocState, useSession } from '../../ui/bloc_hooks'
import { Showcase } from '../../ui/feature_tour/show_case_widget'
import { useLanguage } from '../../ui/texts'
import { closeTour, followTour, navigationBarVelmorScanKey } from './announcements'
import { ScanButton, ScanPicture } from './scan_button'
import { onTapVelmorScan } from './scan_privacy'
import { TabBar } from './tab_bar'
import { tapTab } from './tab_taps'
import type { TakeTurn } from './turns'

interface BarOfTabsProps {
  readonly controllers: TabControllers
  readonly takeTurn: TakeTurn
}

export function BarOfTabs({ controllers, takeTurn }: BarOfTabsProps) {
  const { dashboard } = controllers
  const currentTab = useBlocState(dashboard, (state) => state.currentTab)
  const isPremium = useSession((user) => user.isPremium)
  const hasScan = useBlocState(dashboard, isVelmorScanVisible)
  // Its room is kept from the start, so that no tab moves away under the finger.
  const mayHaveScan = useBlocState(dashboard, ({ hasKit, status }) => AppConfig.isDNA && hasKit && status !== 'success')
  const onTap = useCallback((tab: DashboardTab) => tapTab(tab, controllers), [controllers])
  return (
    <TabBar
      current={currentTab}
      onTap={onTap}
      isPremium={isPremium}
      hasCentre={hasScan || mayHaveScan}
      centre={hasScan && <ScanOfMenus dashboard={dashboard} takeTurn={takeTurn} />}
    />
  )
}

interface ScanOfMenusProps {
  readonly dashboard: DashboardBloc
  readonly takeTurn: TakeTurn
}

/** The button for the scan of menus, at which the feature tour can point. */
function ScanOfMenus({ dashboard, takeTurn }: ScanOfMenusProps) {
  const { t } = useTranslation()
  const icon = useBlocState(dashboard, (state) => state.velmorScanPrivacyData?.velmorScanIcon)
  const { title, description } = useBlocState(dashboard, velmorScanTooltip)?.action ?? {}
  const language = useLanguage()
  return (
    <ScanButton onPress={() => void onTapVelmorScan(dashboard)}>
      <Showcase
        stepKey={navigationBarVelmorScanKey}
        title={fromLanguageCode(title, language)}
        description={fromLanguageCode(description, language)}
        closeText={t('velmorScan.close')}
        onTargetTap={() => {
          followTour(dashboard)
          void onTapVelmorScan(dashboard)
        }}
        onClose={() => closeTour(dashboard, takeTurn)}
      >
        <ScanPicture icon={icon} />
      </Showcase>
    </ScanButton>
  )
}
