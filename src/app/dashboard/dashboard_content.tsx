import { useIsFocused } from '@react-navigation/native'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { fromLanguageCode } from '../../api/localized_text'
import { onAppResumed } from '../../platform/app_lifecycle'
import {
  BannerClosed,
  BannerShown,
  type DashboardBloc,
  DoNotShowAnnouncementBannerChanged,
} from '../../state/dashboard_bloc'
import type { DashboardTab } from '../../state/dashboard_tabs'
import { useBlocState } from '../../ui/bloc_hooks'
import { useLanguage } from '../../ui/texts'
import { colors } from '../../ui/theme'
import { AnnouncementBannerWidget } from './announcement_banner'
import { isBelowBanner, TabPages } from './tab_pages'

export function DashboardContent({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const current = useBlocState(dashboard, (state) => state.currentTab)
  const hasBanner = useHasBanner(dashboard, current)
  const isBannerShown = hasBanner && isBelowBanner(current)
  return (
    <View style={styles.pages} testID={isBannerShown ? 'announcement_banner_container' : undefined}>
      {isBannerShown && <Banner dashboard={dashboard} />}
      <TabPages current={current} hasBanner={hasBanner} />
    </View>
  )
}

/**
 * Inserts the banner only when a tab opens, while another page covers the dashboard, or when the user returns to the app.
 * Otherwise, it would move the content while the user taps on it.
 */
function useHasBanner(dashboard: DashboardBloc, tab: DashboardTab): boolean {
  const isLoaded = useBlocState(dashboard, (state) => state.showAnnouncementBanner)
  const isCovered = !useIsFocused()
  const [inserted, setInserted] = useState({ tab, isLoaded })
  if (inserted.tab !== tab || (isCovered && inserted.isLoaded !== isLoaded)) setInserted({ tab, isLoaded })
  useEffect(() => onAppResumed(() => setInserted({ tab, isLoaded })), [tab, isLoaded])
  return isLoaded && inserted.isLoaded
}

function Banner({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const { top } = useSafeAreaInsets()
  const content = useBlocState(dashboard, (state) => state.bannerContent)
  const doNotShowAgain = useBlocState(dashboard, (state) => state.doNotShowAgain)
  const language = useLanguage()
  const isInFront = useIsFocused()
  useEffect(() => {
    if (isInFront) dashboard.add(new BannerShown())
  }, [dashboard, isInFront])
  return (
    <View style={[styles.banner, { paddingTop: top }]}>
      <AnnouncementBannerWidget
        title={fromLanguageCode(content?.title, language)}
        description={fromLanguageCode(content?.description, language)}
        doNotShowAgain={doNotShowAgain}
        onClose={() => dashboard.add(new BannerClosed())}
        onDoNotShowAgainChanged={(value) =>
          dashboard.add(new DoNotShowAnnouncementBannerChanged({ doNotShowAgain: value }))
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({ pages: { flex: 1 }, banner: { backgroundColor: colors.primarySoft } })
