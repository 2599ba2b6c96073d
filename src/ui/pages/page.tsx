import { type ReactNode, useContext } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { DashboardContext } from '../dashboard_context'
import { SystemBack, useHasPageBelow } from '../navigation/back_press'
import { goHome } from '../navigation/go_home'
import { pop } from '../navigation/navigation'
import { Text } from '../text'
import { colors, column, space, touchTarget } from '../theme'
import { BackButtonWidget } from './back_button_widget'

interface PageProps {
  readonly title?: ReactNode
  readonly titleTestID?: string
  /** What the arrow does; without it, back to the page below, or home where a link has opened this one. Null: no arrow. */
  readonly onBack?: (() => void) | null
  /** Takes the place of home, and for the system's back button, too. */
  readonly home?: () => void
  /** At the left end of the bar, where there is no arrow. */
  readonly start?: ReactNode
  /** Buttons at the right end of the bar. */
  readonly actions?: ReactNode
  /** Stays at the lower edge while the page scrolls. */
  readonly bottom?: ReactNode
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
  readonly children: ReactNode
}

/** A page with the app's bar on top. A page without a title and without anything to go back to has no bar. */
export function Page({ title, titleTestID, onBack, home, start, actions, bottom, style, testID, children }: PageProps) {
  const isTab = useContext(DashboardContext) !== null
  const hasPageBelow = useHasPageBelow()
  const wayHome = home ?? (typeof title === 'string' ? goHome : null)
  const wayBack = isTab ? null : hasPageBelow ? pop : wayHome
  const back = onBack === undefined ? wayBack : onBack
  // A tab has less of them than the phone.
  const insets = useSafeAreaInsets()
  const frame = {
    paddingTop: insets.top,
    paddingLeft: insets.left,
    paddingRight: insets.right,
  }
  return (
    <View style={[styles.page, frame]} testID={testID}>
      {home && !hasPageBelow && <SystemBack to={home} />}
      {(title || back || actions) && <AppBar {...{ title, titleTestID, onBack: back, start, actions }} />}
      <View style={[styles.content, style]}>{children}</View>
      {bottom && <BottomBar>{bottom}</BottomBar>}
    </View>
  )
}

/** Stays at the lower edge of the screen while what is above it scrolls. */
export function BottomBar({ children }: { readonly children: ReactNode }) {
  const { bottom } = useSafeAreaInsets()
  return (
    <View style={[styles.bottom, { paddingBottom: 12 + bottom }]}>
      <View style={styles.column}>{children}</View>
    </View>
  )
}

interface AppBarProps extends Pick<PageProps, 'title' | 'titleTestID' | 'onBack' | 'start' | 'actions'> {}

function AppBar({ title, titleTestID, onBack, start, actions }: AppBarProps) {
  return (
    <View style={styles.bar}>
      <View style={styles.side}>{onBack ? <BackButtonWidget onPress={onBack} /> : start}</View>
      <View style={styles.title}>
        {title && typeof title === 'string' ? (
          <Text kind="title_3" isHeader centred shrinks testID={titleTestID}>
            {title}
          </Text>
        ) : (
          title
        )}
      </View>
      <View style={[styles.side, styles.actions]}>{actions}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.background },
  content: { flex: 1 },
  bottom: {
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  column: { ...column, gap: space.s, paddingHorizontal: space.m },
  bar: { minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  side: { minWidth: touchTarget, flexDirection: 'row' },
  actions: { justifyContent: 'flex-end' },
  title: { flex: 1, alignItems: 'center', paddingHorizontal: space.xs },
})
