import { memo, type ReactNode, startTransition, useEffect, useLayoutEffect, useMemo, useState } from 'react'
import { Animated, Easing, StyleSheet } from 'react-native'
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context'
import { outOfSight } from '../../platform/out_of_sight'
import { isVelmorScanVisible } from '../../state/dashboard_bloc'
import { type DashboardTab, dashboardTabs } from '../../state/dashboard_tabs'
import { useBlocState } from '../../ui/bloc_hooks'
import { useTabControllers } from '../../ui/dashboard_context'
import { useNativeDriver, useReducedMotion } from '../../ui/motion'
import { ShownContext } from '../../ui/navigation/in_front'
import { prepareScreen, ScreenOnDemand } from '../../ui/navigation/screen_on_demand'
import { CENTRE_RISE } from './tab_bar'
import { tabRoutes } from './tab_routes'
import { WhileShopIsOpen } from './while_shop_is_open'

/** The first two tabs have the news of the operator above them. */
export const isBelowBanner = (tab: DashboardTab): boolean => dashboardTabs().indexOf(tab) < 2

interface TabPagesProps {
  readonly current: DashboardTab
  readonly hasBanner: boolean
}

/** The pages of the tabs. Each stays as it was left. */
export const TabPages = memo(function TabPages({ current, hasBanner }: TabPagesProps) {
  const tabs = dashboardTabs()
  const [{ opened, latest, side }, setMove] = useState({ opened: [current], latest: current, side: 0 })
  if (latest !== current) {
    setMove({
      opened: opened.includes(current) ? opened : [...opened, current],
      latest: current,
      side: Math.sign(tabs.indexOf(current) - tabs.indexOf(latest)),
    })
  }

  // The first tap on a tab finds its code ready. Where that fails, the page itself tries again.
  const controllers = useTabControllers()
  const [loaded, setLoaded] = useState<readonly DashboardTab[]>([])
  useEffect(() => {
    const stops = tabs.map((tab) => {
      prepareScreen(tabRoutes[tab].screen).catch(() => {})
      return tabRoutes[tab].loadEarly?.(controllers).subscribe((_, { status }) => {
        if (status === 'success') startTransition(() => setLoaded((all) => (all.includes(tab) ? all : [...all, tab])))
      })
    })
    return () => {
      for (const stop of stops) stop?.()
    }
  }, [tabs, controllers])

  // What the bar and the banner keep clear of the edges, the pages need not; but the scan of menus rises into them.
  const insets = useSafeAreaInsets()
  const bottom = useBlocState(controllers.dashboard, isVelmorScanVisible) ? CENTRE_RISE : 0
  const below = useMemo(() => ({ ...insets, top: 0, bottom }), [insets, bottom])
  const above = useMemo(() => ({ ...insets, bottom }), [insets, bottom])

  // What is loaded is made out of sight, and there at the first tap.
  const made = tabs.filter((tab) => opened.includes(tab) || loaded.includes(tab))
  return made.map((tab) => {
    const page = <ScreenOnDemand load={tabRoutes[tab].screen} values={noValues} />
    return (
      <TabPage key={tab} testID={`${tab}_page`} isShown={tab === current} side={side}>
        <SafeAreaInsetsContext value={hasBanner && isBelowBanner(tab) ? below : above}>
          {tab === 'marketplace' ? <WhileShopIsOpen>{page}</WhileShopIsOpen> : page}
        </SafeAreaInsetsContext>
      </TabPage>
    )
  })
})

const noValues = {}

interface TabPageProps {
  readonly isShown: boolean
  /** From where it comes in: -1 is the left. */
  readonly side: number
  readonly testID: string
  readonly children: ReactNode
}

function TabPage({ isShown, side, testID, children }: TabPageProps) {
  const isStill = useReducedMotion()
  const [way] = useState(() => new Animated.Value(0))
  useLayoutEffect(() => {
    if (!isShown || isStill) return
    way.setValue(side)
    const coming = Animated.timing(way, {
      toValue: 0,
      duration: 300,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    })
    coming.start()
    return () => coming.stop()
  }, [isShown, isStill, side, way])
  return (
    <Animated.View
      testID={testID}
      aria-hidden={!isShown}
      style={[
        styles.page,
        !isShown && outOfSight,
        !isStill && { transform: [{ translateX: Animated.multiply(way, DISTANCE) }] },
      ]}
    >
      <ShownContext value={isShown}>{children}</ShownContext>
    </Animated.View>
  )
}

/** Points that a page moves while it settles: it is there at once. */
const DISTANCE = 40

const styles = StyleSheet.create({ page: { flex: 1 } })
