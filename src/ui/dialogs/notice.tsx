import { useEffect, useState, useSyncExternalStore } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Listeners } from '../../core/listeners'
import { hasSessionEnded } from '../../session/session_end'
import { nativeDriver, useReducedMotion } from '../motion'
import { useIsInFront } from '../navigation/in_front'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { APP_BAR_HEIGHT, colors, radius, space, touchTarget } from '../theme'

interface NoticeAction {
  readonly label: string
  readonly onPress: () => void
}

interface Notice {
  readonly text: string
  readonly action?: NoticeAction
  readonly durationMs?: number
}

let notice: Notice | null = null
let position: 'top' | 'bottom' = 'top'
const listeners = new Listeners()

/** Shows a message below the app bar for 4 seconds. */
export function showNotice(text: string, reason?: string | null): void {
  // If the session has ended, the app shows a dialog. An error message about the same request would be confusing.
  void hasSessionEnded().then((hasEnded) => hasEnded || setNotice({ text: reason ? `${text}\n${reason}` : text }))
}

export function showNoticeWithAction(text: string, action: NoticeAction): void {
  setNotice({ text, action })
}

/** Returns a function that hides the notice if it is still visible. */
export function showBriefNotice(text: string, durationMs: number): () => void {
  const briefNotice = { text, durationMs }
  setNotice(briefNotice)
  return () => notice === briefNotice && hideNotice()
}

export function hideNotice(): void {
  setNotice(null)
}

function setNotice(newNotice: Notice | null): void {
  notice = newNotice
  listeners.notify()
}

function setPosition(newPosition: typeof position): void {
  position = newPosition
  listeners.notify()
}

/** Shows notices at the bottom while this page is in front. Use this if they would cover important content at the top. */
export function useNoticesAtBottom(): void {
  const isInFront = useIsInFront()
  useEffect(() => {
    if (!isInFront) return
    setPosition('bottom')
    return () => setPosition('top')
  }, [isInFront])
}

export function NoticeHost() {
  const currentNotice = useSyncExternalStore(listeners.add, () => notice)
  const currentPosition = useSyncExternalStore(listeners.add, () => position)
  const insets = useSafeAreaInsets()
  const duration = useReducedMotion() ? 0 : 150
  const [visibility] = useState(() => new Animated.Value(0))
  const [fadingNotice, setFadingNotice] = useState<Notice | null>(null)
  const shownNotice = currentNotice ?? fadingNotice
  useEffect(() => {
    const fade = Animated.timing(visibility, { toValue: currentNotice ? 1 : 0, duration, ...nativeDriver })
    fade.start(({ finished }) => finished && setFadingNotice(currentNotice))
    if (!currentNotice) return
    const timer = setTimeout(hideNotice, currentNotice.durationMs ?? 4000)
    return () => clearTimeout(timer)
  }, [currentNotice, visibility, duration])
  const isAtTop = currentPosition === 'top'
  const offset = visibility.interpolate({ inputRange: [0, 1], outputRange: [isAtTop ? -space.m : space.m, 0] })
  // Always render the outer view, because screen readers ignore new live regions.
  return (
    <View
      style={[styles.container, isAtTop ? { top: insets.top + APP_BAR_HEIGHT } : { bottom: insets.bottom + space.m }]}
      accessibilityLiveRegion="polite"
      role="status"
    >
      {shownNotice && (
        <Animated.View
          style={[styles.notice, { opacity: visibility, transform: [{ translateY: offset }] }]}
          testID="notice"
        >
          <Text kind="subheadline" color="onPrimary" style={styles.text}>
            {shownNotice.text}
          </Text>
          {shownNotice.action && <ActionButton {...shownNotice.action} />}
        </Animated.View>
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

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    left: space.m,
    right: space.m,
    flexDirection: 'row',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  notice: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    maxWidth: 450,
    paddingHorizontal: space.m,
    paddingVertical: 12,
    borderRadius: radius.m,
    backgroundColor: colors.text,
  },
  // Without `minWidth`, a long word makes the notice too wide in browsers.
  text: { flexShrink: 1, minWidth: 0 },
  action: { minHeight: touchTarget, justifyContent: 'center', marginVertical: -12 },
  actionText: { color: '#7FE3D8' },
})
