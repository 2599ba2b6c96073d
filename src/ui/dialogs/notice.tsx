import { useEffect, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Listeners } from '../../core/listeners'
import { hasSessionEnded } from '../../session/session_end'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

interface NoticeAction {
  readonly label: string
  readonly onPress: () => void
}

let notice: { readonly text: string; readonly action?: NoticeAction } | null = null
const listeners = new Listeners()

/** Shows a message at the top of the screen for 4 seconds. */
export function showNotice(text: string, reason?: string | null): void {
  // If the session has ended, the app shows a dialog. An error message about the same request would be confusing.
  void hasSessionEnded().then((hasEnded) => hasEnded || setNotice({ text: reason ? `${text}\n${reason}` : text }))
}

export function showNoticeWithAction(text: string, action: NoticeAction): void {
  setNotice({ text, action })
}

export function hideNotice(): void {
  setNotice(null)
}

function setNotice(newNotice: typeof notice): void {
  notice = newNotice
  listeners.notify()
}

export function NoticeHost() {
  const currentNotice = useSyncExternalStore(listeners.add, () => notice)
  const { top } = useSafeAreaInsets()
  useEffect(() => {
    if (!currentNotice) return
    const timer = setTimeout(hideNotice, 4000)
    return () => clearTimeout(timer)
  }, [currentNotice])
  // Always render the outer view, because screen readers ignore new live regions.
  return (
    <View style={[styles.container, { top: top + space.xs }]} accessibilityLiveRegion="polite" role="status">
      {currentNotice && (
        <View style={styles.notice} testID="notice">
          <Text kind="subheadline" color="onPrimary" style={styles.text}>
            {currentNotice.text}
          </Text>
          {currentNotice.action && <ActionButton {...currentNotice.action} />}
        </View>
      )}
    </View>
  )
}

function ActionButton({ label, onPress }: NoticeAction) {
  function press(): void {
    hideNotice()
    onPress()
  }
  return (
    <Tappable role="button" aria-label={label} onPress={press} style={styles.action}>
      <Text kind="button" style={styles.actionText}>
        {label}
      </Text>
    </Tappable>
  )
}

/** Keeps the buttons of the app bar visible next to the notice. */
const SIDE_MARGIN = touchTarget + space.s

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    left: SIDE_MARGIN,
    right: SIDE_MARGIN,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    maxWidth: 450,
    paddingHorizontal: space.m,
    paddingVertical: 12,
    borderRadius: radius.m,
    backgroundColor: colors.text,
  },
  text: { flexShrink: 1 },
  action: { minHeight: touchTarget, justifyContent: 'center', marginVertical: -12 },
  actionText: { color: '#7FE3D8' },
})
