import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { Animated, Easing, PanResponder, StyleSheet, useWindowDimensions, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { onBackPressed } from '../../platform/back_button'
import { KeyboardSpace } from '../../platform/keyboard_space'
import { AbovePages, Layer } from '../../platform/layer'
import { DoubleTapGuard } from '../double_tap_guard'
import { nativeDriver } from '../motion'
import { onPagesChanged, topPageId } from '../navigation/navigation'
import { ErrorBoundary } from '../pages/error_boundary'
import { Tappable } from '../tappable'
import { colors, column, radius, space } from '../theme'
import { DialogBarWidget } from './dialog_bar'
import { dialogInFront, type OpenDialog, onDialogsChanged, openDialogs } from './dialog_stack'
import { NoticeHost } from './notice'

export function DialogHost({ children }: { readonly children: ReactNode }) {
  const dialogs = useSyncExternalStore(onDialogsChanged, openDialogs)
  const recentDialogs = useDelayedValue(dialogs)
  const closingDialogs = recentDialogs.filter(
    (dialog) => !dialogs.some(({ id }) => id === dialog.id) && fadesOut(dialog),
  )
  const topDialog = dialogInFront()
  const pageId = useSyncExternalStore(onPagesChanged, topPageId)

  useEffect(() => {
    if (!topDialog) return
    return onBackPressed(() => {
      if (topDialog.isDismissible) topDialog.dismiss()
      return true
    })
  }, [topDialog])

  return (
    <View style={styles.host}>
      <Layer isInactive={topDialog !== undefined}>{children}</Layer>
      <AbovePages isModal={topDialog !== undefined}>
        {[...dialogs, ...closingDialogs]
          .sort((a, b) => a.id - b.id)
          .map((dialog) => (
            <Layer
              key={dialog.id}
              isInactive={dialog !== topDialog}
              isHidden={dialog.isHidden}
              onEscape={dialog.isDismissible ? dialog.dismiss : undefined}
            >
              {dialog.kind === 'fullScreen' ? (
                <FullScreenView dialog={dialog} />
              ) : (
                <DialogView dialog={dialog} isClosing={closingDialogs.includes(dialog)} />
              )}
            </Layer>
          ))}
        <DoubleTapGuard view={[pageId, ...dialogs.map(({ id }) => id)].join()} />
        <NoticeHost />
      </AbovePages>
    </View>
  )
}

const fadesOut = ({ kind, isHidden }: OpenDialog): boolean => kind !== 'fullScreen' && !isHidden

/** Delays each change by 250 ms, so that closed dialogs can fade out. */
function useDelayedValue<Value>(value: Value): Value {
  const [delayed, setDelayed] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setDelayed(value), 250)
    return () => clearTimeout(timer)
  }, [value])
  return delayed
}

function FullScreenView({ dialog }: { readonly dialog: OpenDialog }) {
  return (
    <View style={styles.fullScreen} role="dialog" aria-modal testID={dialog.testID}>
      <ErrorBoundary>{dialog.content()}</ErrorBoundary>
    </View>
  )
}

function DialogView({ dialog, isClosing }: { readonly dialog: OpenDialog; readonly isClosing: boolean }) {
  const { kind, isDismissible, isBare, dismiss, content, testID } = dialog
  const { bottom, top } = useSafeAreaInsets()
  const { height } = useWindowDimensions()
  const [visibility] = useState(() => new Animated.Value(0))
  const dragOffset = useRef(new Animated.Value(0)).current
  const isSheet = kind === 'sheet'

  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(visibility, { toValue: isClosing ? 0 : 1, duration: 200, easing, ...nativeDriver }).start()
  }, [visibility, isClosing])

  const [drag] = useState(() => {
    const snapBack = () => Animated.spring(dragOffset, { toValue: 0, ...nativeDriver }).start()
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderMove: (_, { dy }) => dragOffset.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, { dy, vy }) => (dy > 80 || vy > 0.8 ? dismiss() : snapBack()),
      onPanResponderTerminate: snapBack,
    })
  })

  const distance = isSheet ? height : 16
  const slideOffset = visibility.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] })
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, styles.shade, { opacity: visibility }]}>
        {/* Screen readers skip this area. Screen reader users close the dialog with a gesture. */}
        <Tappable
          style={styles.host}
          tabIndex={-1}
          accessible={false}
          onPress={isDismissible === true ? dismiss : undefined}
          testID="dialog_outside"
        />
      </Animated.View>
      <KeyboardSpace style={[isSheet ? styles.atBottom : styles.middle, { paddingTop: top + space.l }]}>
        <Animated.View
          role="dialog"
          aria-modal
          aria-hidden={isClosing}
          testID={testID}
          style={[
            isSheet ? [styles.sheet, { paddingBottom: bottom }] : [styles.box, !isBare && styles.ground],
            { opacity: isSheet ? 1 : visibility, transform: [{ translateY: Animated.add(slideOffset, dragOffset) }] },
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
  atBottom: { flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none' },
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
  // The padding makes the touch area larger than the visible bar.
  handle: { zIndex: 1, alignItems: 'center', paddingTop: 12, paddingBottom: 27, marginBottom: -15 },
})
