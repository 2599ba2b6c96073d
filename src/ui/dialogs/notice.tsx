import { useEffect, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Listeners } from '../../core/listeners'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

interface NoticeAction {
  readonly label: string
  readonly onPress: () => void
}

let notice: { readonly text: string; readonly action?: NoticeAction } | null = null
const listeners = new Listeners()

/**
 * Tells something in passing, at the upper edge of the screen: buttons and fields at the lower one are what most notices
 * speak of, and the keyboard may be open. A new one takes the place of the last. `reason`: why, in
 * the words of the server, if it has any.
 */
export function showNotice(text: string, reason?: string | null): void {
  setNotice({ text: reason ? `${text}\n${reason}` : text })
}

/** The same with a button that leads on. */
export function showNoticeWithAction(text: string, action: NoticeAction): void {
  setNotice({ text, action })
}

export function hideNotice(): void {
  setNotice(null)
}

function setNotice(now: typeof notice): void {
  notice = now
  listeners.tell()
}

export function NoticeHost() {
  const shown = useSyncExternalStore(listeners.add, () => notice)
  const { top } = useSafeAreaInsets()
  useEffect(() => {
    if (!shown) return
    const timer = setTimeout(hideNotice, 4000)
    return () => clearTimeout(timer)
  }, [shown])
  // The empty frame stays, so that screen readers notice the text that comes into it.
  return (
    <View style={[styles.place, { top: top + space.xs }]} accessibilityLiveRegion="polite" role="status">
      {shown && (
        <View style={styles.notice} testID="notice">
          <Text kind="subheadline" color="onPrimary" style={styles.text}>
            {shown.text}
          </Text>
          {shown.action && <ActionButton {...shown.action} />}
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

/** The way back and the last button of the app's bar stay free. */
const BESIDE = touchTarget + space.s

const styles = StyleSheet.create({
  place: { position: 'absolute', left: BESIDE, right: BESIDE, alignItems: 'center', pointerEvents: 'box-none' },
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
