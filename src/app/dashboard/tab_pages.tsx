import { memo, type ReactNode, startTransition, useEffect, useLayoutEffect, useMemo, useState } from 'react'
import { Animated, Easing, StyleSheet } from 'react-native'
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context'
import { invisibleStyle } from '../../platform/invisible_style'
import { isVelmorScanVisible } from '../../state/dashboard_bloc'
import { type DashboardTab, dashboardTabs } from '../../state/dashboard_tabs'
import { useBlocState } from '../../ui/bloc_hooks'
import { TabBannerContext, useTabControllers } from '../../ui/dashboard_context'
import { nativeDriver, useReducedMotion } from '../../ui/motion'
import { IsTabOpenContext } from '../../ui/navigation/in_front'
import { prepareScreen, ScreenOnDemand } from '../../ui/navigation/screen_on_demand'
import { DashboardBanner } from './announcement_banner'
import { ShopIfEnabled } from './shop_if_enabled'
import { CENTER_RISE } from './tab_bar'
import { tabRoutes } from './tab_routes'

/** Only the first two tabs show announcements. */
export const hasAnnouncement = (tab: DashboardTab): boolean => dashboardTabs().indexOf(tab) < 2

interface TabPagesProps {
  readonly current: DashboardTab
  readonly hasBanner: boolean
}

/** Opened tabs stay mounted, so that they keep their state. */
export const TabPages = memo(function TabPages({ current, hasBanner }: TabPagesProps) {
  const tabs = dashboardTabs()
  const [{ opened, lastTab, side }, setTabHistory] = useState({ opened: [current], lastTab: current, side: 0 })
  if (lastTab !== current) {
    setTabHistory({
      opened: opened.includes(current) ? opened : [...opened, current],
      lastTab: current,
      side: Math.sign(tabs.indexOf(current) - tabs.indexOf(lastTab)),
    })
  }

  // Load the tabs in advance. If this fails, the tab loads again when the user opens it.
  const controllers = useTabControllers()
  const [loaded, setLoaded] = useState<readonly DashboardTab[]>([])
  useEffect(() => {
    const stops = tabs.map((tab) => {
      prepareScreen(tabRoutes[tab].screen).catch(() => {})
      return tabRoutes[tab].preload?.(controllers)?.subscribe((_, { status }) => {
        if (status !== 'success') return
        setLoaded((before) => (before.includes(tab) ? before : [...before, tab]))
      })
    })
    return () => {
      for (const stop of stops) stop?.()
    }
  }, [tabs, controllers])

  // The tab bar already covers the safe area at the bottom. The pages only need space for the scan button.
  const insets = useSafeAreaInsets()
  const bottom = useBlocState(controllers.dashboard, isVelmorScanVisible) ? CENTER_RISE : 0
  const pageInsets = useMemo(() => ({ ...insets, bottom }), [insets, bottom])

  // Mount loaded tabs in the background, so that they open without delay. Mount only one at a time. Otherwise, React
  // would render all of them before it shows the first one.
  const [prepared, setPrepared] = useState<readonly DashboardTab[]>([])
  const mounted = tabs.filter((tab) => opened.includes(tab) || prepared.includes(tab))
  const next = loaded.find((tab) => !mounted.includes(tab))
  useEffect(() => {
    if (next) startTransition(() => setPrepared((before) => [...before, next]))
  }, [next])
  return mounted.map((tab) => {
    const page = <ScreenOnDemand load={tabRoutes[tab].screen} values={noValues} />
    return (
      <TabPage key={tab} testID={`${tab}_page`} isShown={tab === current} side={side}>
        <SafeAreaInsetsContext value={pageInsets}>
          <TabBannerContext value={hasBanner && tab === current && hasAnnouncement(tab) ? banner : null}>
            {tab === 'marketplace' ? <ShopIfEnabled>{page}</ShopIfEnabled> : page}
          </TabBannerContext>
        </SafeAreaInsetsContext>
      </TabPage>
    )
  })
})

const noValues = {}
const banner = <DashboardBanner />

interface TabPageProps {
  readonly isShown: boolean
  /** The page slides in from the left (-1), from the right (1), or not at all (0). */
  readonly side: number
  readonly testID: string
  readonly children: ReactNode
}

function TabPage({ isShown, side, testID, children }: TabPageProps) {
  const isMotionReduced = useReducedMotion()
  const [offset] = useState(() => new Animated.Value(0))
  useLayoutEffect(() => {
    if (!isShown || isMotionReduced) return
    offset.setValue(side)
    const animation = Animated.timing(offset, {
      toValue: 0,
      duration: 300,
      easing: Easing.out(Easing.cubic),
      ...nativeDriver,
    })
    animation.start()
    return () => animation.stop()
  }, [isShown, isMotionReduced, side, offset])
  return (
    <Animated.View
      testID={testID}
      aria-hidden={!isShown}
      style={[
        styles.page,
        !isShown && invisibleStyle,
        !isMotionReduced && { transform: [{ translateX: Animated.multiply(offset, SLIDE_DISTANCE) }] },
      ]}
    >
      <IsTabOpenContext value={isShown}>{children}</IsTabOpenContext>
    </Animated.View>
  )
}

const SLIDE_DISTANCE = 40

const styles = StyleSheet.create({ page: { flex: 1 } })
