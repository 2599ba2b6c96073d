import { type ReactNode, useContext } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { DashboardContext } from '../dashboard_context'
import { SystemBackHandler, useHasPageBelow } from '../navigation/back_press'
import { goHome } from '../navigation/go_home'
import { pop } from '../navigation/navigation'
import { Text } from '../text'
import { APP_BAR_HEIGHT, colors, column, space, touchTarget } from '../theme'
import { BackButtonWidget } from './back_button_widget'

interface PageProps {
  readonly title?: ReactNode
  readonly titleTestID?: string
  /** By default, the back button closes the page. Pass null to hide the button. */
  readonly onBack?: (() => void) | null
  /** Called by the back button if there is no previous page. */
  readonly home?: () => void
  /** Shown at the left end of the app bar if there is no back button. */
  readonly start?: ReactNode
  readonly actions?: ReactNode
  readonly bottom?: ReactNode
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
  readonly children: ReactNode
}

export function Page({ title, titleTestID, onBack, home, start, actions, bottom, style, testID, children }: PageProps) {
  const isTab = useContext(DashboardContext) !== null
  const hasPageBelow = useHasPageBelow()
  const openHome = home ?? (typeof title === 'string' ? goHome : null)
  const defaultBack = isTab ? null : hasPageBelow ? pop : openHome
  const back = onBack === undefined ? defaultBack : onBack
  const insets = useSafeAreaInsets()
  const frame = {
    paddingTop: insets.top,
    paddingLeft: insets.left,
    paddingRight: insets.right,
  }
  return (
    <View style={[styles.page, frame]} testID={testID}>
      {home && !hasPageBelow && <SystemBackHandler to={home} />}
      {(title || back || actions) && <AppBar {...{ title, titleTestID, onBack: back, start, actions }} />}
      <View style={[styles.content, style]}>{children}</View>
      {bottom && <BottomBar>{bottom}</BottomBar>}
    </View>
  )
}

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
          <Text kind="title_3" isHeader centered shrinks testID={titleTestID}>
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
  bar: { minHeight: APP_BAR_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  side: { minWidth: touchTarget, flexDirection: 'row' },
  actions: { justifyContent: 'flex-end' },
  title: { flex: 1, alignItems: 'center', paddingHorizontal: space.xs },
})
