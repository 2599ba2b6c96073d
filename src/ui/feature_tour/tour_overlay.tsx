import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, type LayoutChangeEvent, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import Svg, { Path } from 'react-native-svg'
import { wait } from '../../core/wait'
import { dismissKeyboard } from '../../platform/keyboard_space'
import { Layer } from '../../platform/layer'
import { nativeDriver, useLoopingAnimation } from '../motion'
import { usePageBack } from '../navigation/back_press'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'
import { ARROW, BUBBLE_RADIUS, highlightAround, placeBubble, type Rectangle, type Size, shadePath } from './placement'
import type { Tour, TourStep } from './tour'

interface TourOverlayProps {
  readonly tour: Tour
  readonly stepKey: string
  readonly step: TourStep
  /** Positions of the page and the target in the window. */
  readonly page: Rectangle
  readonly target: Rectangle
}

const BUBBLE_ANIMATION_MS = 300
const SIDE_MARGIN = 10

export function TourOverlay({ tour, stepKey, step, page, target }: TourOverlayProps) {
  const { title, description, closeText, onTargetTap, onClose } = step
  const insets = useSafeAreaInsets()
  const [bubble, setBubble] = useState<Size | null>(null)
  const [isClosing, setIsClosing] = useState(false)

  const hideBubbleThen = async (action: () => void) => {
    if (isClosing) return
    setIsClosing(true)
    await wait(BUBBLE_ANIMATION_MS)
    if (tour.activeKey === stepKey) action()
    setIsClosing(false)
  }
  const close = (action: () => void) => {
    if (!isClosing) onClose?.(stepKey)
    void hideBubbleThen(action)
  }
  const closeTour = () => close(() => tour.dismiss())
  const tapTarget = () =>
    hideBubbleThen(() => {
      tour.dismiss()
      onTargetTap()
    })
  useEffect(dismissKeyboard, [])
  usePageBack(() => {
    closeTour()
    return true
  })

  const highlight = highlightAround({ ...target, x: target.x - page.x, y: target.y - page.y })
  const area = {
    x: SIDE_MARGIN,
    y: insets.top,
    width: page.width - 2 * SIDE_MARGIN,
    height: page.height - insets.top - insets.bottom,
  }
  const placement = placeBubble(highlight, bubble ?? { width: 0, height: 0 }, area)
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout
    setBubble({ width, height })
  }

  return (
    <Layer isInactive={false} onEscape={closeTour}>
      <View
        role="dialog"
        aria-modal
        aria-label={title || description}
        style={StyleSheet.absoluteFill}
        testID="feature_tour"
      >
        <Svg width={page.width} height={page.height} style={styles.shade} aria-hidden>
          <Path d={shadePath(page, highlight)} fill="#000000BF" fillRule="evenodd" />
        </Svg>
        <View style={[styles.frame, { width: area.width }]}>
          <View
            onLayout={onLayout}
            style={[
              styles.bubblePosition,
              { opacity: bubble ? 1 : 0, transform: [{ translateX: placement.x }, { translateY: placement.y }] },
            ]}
          >
            <AnimatedBubble
              isShown={bubble !== null && !isClosing}
              isBelow={placement.isBelow}
              originX={placement.arrowX + ARROW.width / 2}
            >
              <Arrow x={placement.arrowX} isUp={placement.isBelow} />
              <View style={styles.bubble}>
                {title && (
                  <Text kind="button" color="onPrimary" isHeader>
                    {title}
                  </Text>
                )}
                <Text kind="subheadline" color="onPrimary">
                  {description}
                </Text>
                {closeText !== '' && (
                  <Tappable
                    role="button"
                    aria-label={closeText}
                    onPress={() => close(() => tour.completed(stepKey))}
                    style={styles.button}
                    testID="feature_tour_close"
                  >
                    <Text kind="subheadline" color="primary">
                      {closeText}
                    </Text>
                  </Tappable>
                )}
              </View>
            </AnimatedBubble>
          </View>
        </View>
        <Tappable
          role="button"
          aria-label={title || description}
          onPress={tapTarget}
          style={[
            styles.target,
            { left: highlight.x, top: highlight.y, width: highlight.width, height: highlight.height },
          ]}
          testID="feature_tour_target"
        />
      </View>
    </Layer>
  )
}

function Arrow({ x, isUp }: { readonly x: number; readonly isUp: boolean }) {
  const { width, height } = ARROW
  const outline = isUp ? `M0,${height}L${width / 2},0L${width},${height}z` : `M0,0H${width}L${width / 2},${height}z`
  return (
    <Svg
      aria-hidden
      width={width}
      height={height}
      style={[styles.arrow, { left: x }, isUp ? styles.arrowUp : styles.arrowDown]}
    >
      <Path d={outline} fill={colors.primary} />
    </Svg>
  )
}

interface AnimatedBubbleProps {
  readonly isShown: boolean
  readonly isBelow: boolean
  /** The bubble grows from this horizontal position when it opens. */
  readonly originX: number
  readonly children: ReactNode
}

function AnimatedBubble({ isShown, isBelow, originX, children }: AnimatedBubbleProps) {
  const [scale] = useState(() => new Animated.Value(0))
  const [isOpen, setIsOpen] = useState(false)
  const sway = useLoopingAnimation('sway', 2000)
  useEffect(() => {
    const easing = Easing.in(Easing.ease)
    const motion = Animated.timing(scale, {
      toValue: isShown ? 1 : 0,
      duration: BUBBLE_ANIMATION_MS,
      easing,
      ...nativeDriver,
    })
    motion.start(({ finished }) => setIsOpen(finished && isShown))
  }, [scale, isShown])

  const translateY = sway.interpolate({ inputRange: [0, 1], outputRange: [0, isBelow ? 7 : -7] })
  return (
    <Animated.View
      style={{
        pointerEvents: isOpen ? 'auto' : 'none',
        transformOrigin: `${originX}px ${isBelow ? '0%' : '100%'}`,
        transform: [{ translateY }, { scale }],
      }}
    >
      {children}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  shade: { position: 'absolute' },
  frame: { position: 'absolute', top: 0, alignItems: 'flex-start', pointerEvents: 'box-none' },
  bubblePosition: { maxWidth: '100%' },
  bubble: { padding: 12, gap: space.s, borderRadius: BUBBLE_RADIUS, backgroundColor: colors.primary },
  arrow: { position: 'absolute' },
  arrowUp: { top: 1 - ARROW.height },
  arrowDown: { bottom: 1 - ARROW.height },
  button: {
    alignSelf: 'flex-end',
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  target: { position: 'absolute', borderRadius: radius.round },
})
