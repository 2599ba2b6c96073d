import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { Animated, Easing, PanResponder, StyleSheet, useWindowDimensions, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { onBackPressed } from '../../platform/back_button'
import { KeyboardSpace } from '../../platform/keyboard_space'
import { AbovePages, Layer } from '../../platform/layer'
import { HasteGuard } from '../haste_guard'
import { useNativeDriver } from '../motion'
import { onPagesChanged, topPageId } from '../navigation/navigation'
import { ErrorBoundary } from '../pages/error_boundary'
import { Tappable } from '../tappable'
import { colors, column, radius, space } from '../theme'
import { DialogBarWidget } from './dialog_bar'
import { dialogInFront, type OpenDialog, onDialogsChanged, openDialogs } from './dialog_stack'
import { NoticeHost } from './notice'

/** The pages, and above them the dialogs. */
export function DialogHost({ children }: { readonly children: ReactNode }) {
  const dialogs = useSyncExternalStore(onDialogsChanged, openDialogs)
  const dialogsBefore = useValueBefore(dialogs)
  const leaving = dialogsBefore.filter((one) => !dialogs.some(({ id }) => id === one.id) && fades(one))
  const top = dialogInFront()
  const page = useSyncExternalStore(onPagesChanged, topPageId)

  useEffect(() => {
    if (!top) return
    return onBackPressed(() => {
      if (top.isDismissible) top.close()
      return true
    })
  }, [top])

  return (
    <View style={styles.host}>
      <Layer isCovered={top !== undefined}>{children}</Layer>
      <AbovePages isModal={top !== undefined}>
        {[...dialogs, ...leaving]
          .sort((a, b) => a.id - b.id)
          .map((dialog) => (
            <Layer
              key={dialog.id}
              isCovered={dialog !== top}
              isHidden={dialog.isHidden}
              onEscape={dialog.isDismissible ? dialog.close : undefined}
            >
              {dialog.kind === 'fullScreen' ? (
                <FullScreenView dialog={dialog} />
              ) : (
                <DialogView dialog={dialog} isLeaving={leaving.includes(dialog)} />
              )}
            </Layer>
          ))}
        <HasteGuard view={[page, ...dialogs.map(({ id }) => id)].join()} />
        <NoticeHost />
      </AbovePages>
    </View>
  )
}

const fades = ({ kind, isHidden }: OpenDialog): boolean => kind !== 'fullScreen' && !isHidden

/** Follows a value a moment later. */
function useValueBefore<Value>(value: Value): Value {
  const [before, setBefore] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setBefore(value), 250)
    return () => clearTimeout(timer)
  }, [value])
  return before
}

function FullScreenView({ dialog }: { readonly dialog: OpenDialog }) {
  return (
    <View style={styles.fullScreen} role="dialog" aria-modal testID={dialog.testID}>
      <ErrorBoundary>{dialog.content()}</ErrorBoundary>
    </View>
  )
}

function DialogView({ dialog, isLeaving }: { readonly dialog: OpenDialog; readonly isLeaving: boolean }) {
  const { kind, isDismissible, isBare, close, content, testID } = dialog
  const { bottom, top } = useSafeAreaInsets()
  const { height } = useWindowDimensions()
  const [shown] = useState(() => new Animated.Value(0))
  const dragged = useRef(new Animated.Value(0)).current
  const isSheet = kind === 'sheet'

  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(shown, { toValue: isLeaving ? 0 : 1, duration: 200, easing, useNativeDriver }).start()
  }, [shown, isLeaving])

  const [drag] = useState(() => {
    const goBack = () => Animated.spring(dragged, { toValue: 0, useNativeDriver }).start()
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderMove: (_, { dy }) => dragged.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, { dy, vy }) => (dy > 80 || vy > 0.8 ? close() : goBack()),
      onPanResponderTerminate: goBack,
    })
  })

  const distance = isSheet ? height : 16
  const rising = shown.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] })
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, styles.shade, { opacity: shown }]}>
        {/* The back button does the same for those who can't see the shade. */}
        <Tappable
          style={styles.host}
          tabIndex={-1}
          accessible={false}
          onPress={isDismissible === true ? close : undefined}
          testID="dialog_outside"
        />
      </Animated.View>
      <KeyboardSpace style={[isSheet ? styles.below : styles.middle, { paddingTop: top + space.l }]}>
        <Animated.View
          role="dialog"
          aria-modal
          // While it fades, it can already stand beside the next one.
          aria-hidden={isLeaving}
          testID={testID}
          style={[
            isSheet ? [styles.sheet, { paddingBottom: bottom }] : [styles.box, !isBare && styles.ground],
            { opacity: isSheet ? 1 : shown, transform: [{ translateY: Animated.add(rising, dragged) }] },
          ]}
        >
          {isSheet && isDismissible === true && (
            <View {...drag.panHandlers} style={styles.handle}>
              <DialogBarWidget />
            </View>
          )}
          <ErrorBoundary>{content()}</ErrorBoundary>
        </Animated.View>
      </KeyboardSpace>
    </>
  )
}

const styles = StyleSheet.create({
  host: { flex: 1 },
  fullScreen: { flex: 1, backgroundColor: colors.surface },
  shade: { backgroundColor: colors.shade },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.l, pointerEvents: 'box-none' },
  below: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  box: {
    width: '100%',
    maxWidth: 450,
    maxHeight: '100%',
  },
  ground: { overflow: 'hidden', borderRadius: radius.l, backgroundColor: colors.surface },
  sheet: {
    ...column,
    maxHeight: '100%',
    overflow: 'hidden',
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: colors.surface,
  },
  // Larger than it looks, for the finger.
  handle: { zIndex: 1, alignItems: 'center', paddingTop: 12, paddingBottom: 27, marginBottom: -15 },
})
