import { useIsFocused } from '@react-navigation/native'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { onAppResumed } from '../../platform/app_lifecycle'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import type { DashboardTab } from '../../state/dashboard_tabs'
import { useBlocState } from '../../ui/bloc_hooks'
import { hasAnnouncement, TabPages } from './tab_pages'

export function DashboardContent({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const current = useBlocState(dashboard, (state) => state.currentTab)
  const [isTouched, setIsTouched] = useState(false)
  const hasBanner = useHasBanner(dashboard, current, isTouched)
  return (
    <View
      style={styles.pages}
      onStartShouldSetResponderCapture={() => {
        setIsTouched(true)
        return false
      }}
      testID={hasBanner && hasAnnouncement(current) ? 'announcement_banner_container' : undefined}
    >
      <TabPages current={current} hasBanner={hasBanner} />
    </View>
  )
}

/**
 * After the first touch, inserts the banner only when a tab opens, while another page covers the dashboard, or when the
 * user returns to the app. Otherwise, it would move the content while the user taps on it.
 */
function useHasBanner(dashboard: DashboardBloc, tab: DashboardTab, isTouched: boolean): boolean {
  const isLoaded = useBlocState(dashboard, (state) => state.showAnnouncementBanner)
  const isCovered = !useIsFocused()
  const [inserted, setInserted] = useState({ tab, isLoaded })
  if (inserted.tab !== tab || ((isCovered || !isTouched) && inserted.isLoaded !== isLoaded))
    setInserted({ tab, isLoaded })
  useEffect(() => onAppResumed(() => setInserted({ tab, isLoaded })), [tab, isLoaded])
  return isLoaded && inserted.isLoaded
}

const styles = StyleSheet.create({ pages: { flex: 1 } })
