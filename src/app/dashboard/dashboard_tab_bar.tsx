import { useCallback } from 'react'
import { useTranslation } from 'react-i18next'
import { fromLanguageCode } from '../../api/localized_text'
import {
  type DashboardBloc,
  hasPlaceForVelmorScan,
  isVelmorScanVisible,
  velmorScanTooltip,
} from '../../state/dashboard_bloc'
import type { DashboardTab } from '../../state/dashboard_tabs'
import type { TabControllers } from '../../state/tab_controllers'
import { useBlocState, useSession } from '../../ui/bloc_hooks'
import { Showcase } from '../../ui/feature_tour/show_case_widget'
import { useLanguage } from '../../ui/texts'
import { navigationBarVelmorScanKey, onTourClosed, onTourTargetTapped } from './announcements'
import type { EnqueueDialog } from './dialog_queue'
import { ScanButton, ScanPicture } from './scan_button'
import { onTapVelmorScan } from './scan_privacy'
import { TabBar } from './tab_bar'
import { tapTab } from './tab_taps'

interface DashboardTabBarProps {
  readonly controllers: TabControllers
  readonly enqueueDialog: EnqueueDialog
}

export function DashboardTabBar({ controllers, enqueueDialog }: DashboardTabBarProps) {
  const { dashboard } = controllers
  const currentTab = useBlocState(dashboard, (state) => state.currentTab)
  const isPremium = useSession((user) => user.isPremium)
  const hasScan = useBlocState(dashboard, isVelmorScanVisible)
  const hasCenter = useBlocState(dashboard, hasPlaceForVelmorScan)
  const onTap = useCallback((tab: DashboardTab) => tapTab(tab, controllers), [controllers])
  return (
    <TabBar
      current={currentTab}
      onTap={onTap}
      isPremium={isPremium}
      hasCenter={hasCenter}
      center={hasScan && <MenuScanButton dashboard={dashboard} enqueueDialog={enqueueDialog} />}
    />
  )
}

interface MenuScanButtonProps {
  readonly dashboard: DashboardBloc
  readonly enqueueDialog: EnqueueDialog
}

function MenuScanButton({ dashboard, enqueueDialog }: MenuScanButtonProps) {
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
          onTourTargetTapped(dashboard)
          void onTapVelmorScan(dashboard)
        }}
        onClose={() => onTourClosed(dashboard, enqueueDialog)}
      >
        <ScanPicture icon={icon} />
      </Showcase>
    </ScanButton>
  )
}
