import CalendarHeart from 'lucide-react-native/icons/calendar-heart'
import Crown from 'lucide-react-native/icons/crown'
import HeartPulse from 'lucide-react-native/icons/heart-pulse'
import Newspaper from 'lucide-react-native/icons/newspaper'
import ShoppingBag from 'lucide-react-native/icons/shopping-bag'
import UserRound from 'lucide-react-native/icons/user-round'
import { memo, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { type DashboardTab, dashboardTabs, SCAN_POSITION } from '../../state/dashboard_tabs'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colors, radius, space } from '../../ui/theme'
import { HelixIcon } from './helix_icon'

interface TabBarProps {
  readonly current: DashboardTab
  readonly onTap: (tab: DashboardTab) => void
  readonly isPremium: boolean
  /** Leaves a gap for `center` in the middle of the tabs. */
  readonly hasCenter: boolean
  readonly center: ReactNode
}

export function TabBar({ current, onTap, isPremium, hasCenter, center }: TabBarProps) {
  const { bottom } = useSafeAreaInsets()
  const tabs = dashboardTabs()
  const draw = (tab: DashboardTab) => (
    <TabItem key={tab} tab={tab} isCurrent={tab === current} hasCrown={isPremium && tab === 'profile'} onTap={onTap} />
  )
  // Browsers also apply `alignSelf: 'center'` vertically, so center the button with `left` and `right` instead.
  const sides = `${(50 * tabs.length) / (tabs.length + 1)}%` as const
  return (
    <View>
      {center && <View style={[styles.circle, styles.shadow]} />}
      <View style={[styles.background, styles.shadow]} />
      {/* Hides the bar's shadow around the center button. */}
      {center && <View style={styles.circle} />}
      <View role="tablist" style={[styles.tabs, { paddingBottom: bottom }]} testID="navigation_bar">
        {tabs.slice(0, SCAN_POSITION).map(draw)}
        {hasCenter && <View style={styles.gap} />}
        {tabs.slice(SCAN_POSITION).map(draw)}
      </View>
      {center && <View style={[styles.center, { bottom, left: sides, right: sides }]}>{center}</View>}
    </View>
  )
}

const looks = {
  feed: { icon: Newspaper, label: 'bottomnav.feeds', testID: 'navigationBar_newsfeedMenu' },
  report: { icon: HelixIcon, label: 'bottomnav.report', testID: 'navigationBar_report' },
  marketplace: { icon: ShoppingBag, label: 'bottomnav.marketplace', testID: 'navigationBar_marketplace' },
  care: { icon: HeartPulse, label: 'bottomnav.care', testID: 'navigationBar_care' },
  subscription: { icon: CalendarHeart, label: 'bottomnav.subscription', testID: 'navigationBar_subscription' },
  profile: { icon: UserRound, label: 'bottomnav.profile', testID: 'navigationBar_profile' },
} as const satisfies Record<DashboardTab, object>

interface TabItemProps {
  readonly tab: DashboardTab
  readonly isCurrent: boolean
  readonly hasCrown: boolean
  readonly onTap: (tab: DashboardTab) => void
}

const TabItem = memo(function TabItem({ tab, isCurrent, hasCrown, onTap }: TabItemProps) {
  const { t } = useTranslation()
  const { icon: Icon, label, testID } = looks[tab]
  return (
    <Tappable
      role="tab"
      aria-selected={isCurrent}
      aria-label={hasCrown ? `${t(label)}, Premium` : t(label)}
      onPress={() => onTap(tab)}
      testID={testID}
      style={styles.item}
    >
      <View style={[styles.icon, isCurrent && styles.iconCurrent]}>
        <Icon
          size={24}
          strokeWidth={isCurrent ? 2.25 : 1.75}
          color={isCurrent ? colors.primary : colors.textSoft}
          aria-hidden
        />
        {hasCrown && (
          <View style={styles.crown} testID="premium_badge">
            <Crown size={10} color={colors.surface} fill={colors.surface} aria-hidden />
          </View>
        )}
      </View>
      <Text kind={isCurrent ? 'caption_bold' : 'caption'} color={isCurrent ? 'primary' : 'textSoft'} lines={1}>
        {t(label)}
      </Text>
    </Tappable>
  )
})

/** Diameter of the round button in the middle of the tab bar. */
export const CENTER_SIZE = 60
const RING_WIDTH = 6
/** The round button extends this far above the tab bar. */
const RISE = 18
export const CENTER_RISE = RISE + RING_WIDTH

const styles = StyleSheet.create({
  shadow: { boxShadow: '0 -2px 14px rgba(15, 31, 29, 0.1)' },
  background: {
    ...StyleSheet.absoluteFill,
    backgroundColor: colors.surface,
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
  },
  circle: {
    position: 'absolute',
    top: -CENTER_RISE,
    alignSelf: 'center',
    width: CENTER_SIZE + 2 * RING_WIDTH,
    height: CENTER_SIZE + 2 * RING_WIDTH,
    borderRadius: radius.round,
    backgroundColor: colors.surface,
  },
  tabs: { flexDirection: 'row' },
  item: { flex: 1, alignItems: 'center', gap: 2, paddingTop: space.s, paddingBottom: space.xs },
  icon: { width: 56, height: 32, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  iconCurrent: { backgroundColor: colors.primarySoft },
  crown: {
    position: 'absolute',
    top: -3,
    right: 6,
    width: 18,
    height: 18,
    borderWidth: 1.5,
    borderColor: colors.surface,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#B7791F',
  },
  gap: { flex: 1 },
  center: { position: 'absolute', top: -RISE },
})
