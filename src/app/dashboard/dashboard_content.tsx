import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { hasAnnouncement, TabPages } from './tab_pages'

export function DashboardContent({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const current = useBlocState(dashboard, (state) => state.currentTab)
  const isBannerLoaded = useBlocState(dashboard, (state) => state.showAnnouncementBanner)
  // Insert the banner only when a tab opens. Otherwise, it would move the content while the user taps on it.
  const [tabOpening, setTabOpening] = useState({ tab: current, isBannerLoaded })
  if (tabOpening.tab !== current) setTabOpening({ tab: current, isBannerLoaded })
  const hasBanner = isBannerLoaded && tabOpening.isBannerLoaded
  return (
    <View
      style={styles.pages}
      testID={hasBanner && hasAnnouncement(current) ? 'announcement_banner_container' : undefined}
    >
      <TabPages current={current} hasBanner={hasBanner} />
    </View>
  )
}

const styles = StyleSheet.create({ pages: { flex: 1 } })
