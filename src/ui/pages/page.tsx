import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import { canPop, pop } from '../navigation/navigation'
import { Text } from '../text'
import { colors, column, space, touchTarget } from '../theme'
import { BackButtonWidget } from './back_button_widget'

interface PageProps {
  readonly title?: ReactNode
  readonly titleTestID?: string
  /** What the arrow does; without it, back to the page below. Null: no arrow. */
  readonly onBack?: (() => void) | null
  /** Buttons at the right end of the bar. */
  readonly actions?: ReactNode
  /** Stays at the lower edge while the page scrolls. */
  readonly bottom?: ReactNode
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
  readonly children: ReactNode
}

/** A page with the app's bar on top. A page without a title and without anything to go back to has no bar. */
export function Page({ title, titleTestID, onBack, actions, bottom, style, testID, children }: PageProps) {
  const back = onBack === undefined && canPop() ? pop : onBack
  return (
    <SafeAreaView
      style={styles.page}
      edges={bottom ? ['top', 'bottom', 'left', 'right'] : ['top', 'left', 'right']}
      testID={testID}
    >
      {(title || back || actions) && <AppBar title={title} titleTestID={titleTestID} onBack={back} actions={actions} />}
      <View style={[styles.content, style]}>{children}</View>
      {bottom && (
        <View style={styles.bottom}>
          <View style={styles.column}>{bottom}</View>
        </View>
      )}
    </SafeAreaView>
  )
}

interface AppBarProps extends Pick<PageProps, 'title' | 'titleTestID' | 'onBack' | 'actions'> {}

function AppBar({ title, titleTestID, onBack, actions }: AppBarProps) {
  return (
    <View style={styles.bar}>
      <View style={styles.side}>{onBack && <BackButtonWidget onPress={onBack} />}</View>
      <View style={styles.title}>
        {title && typeof title === 'string' ? (
          <Text kind="title_3" isHeader centred lines={1} testID={titleTestID}>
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
    paddingVertical: 12,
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
