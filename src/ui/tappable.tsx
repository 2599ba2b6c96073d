import { type ReactNode, useRef, useState } from 'react'
import { Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from 'react-native'
import { useAnnouncedAsDisabled } from '../platform/announced_as_disabled'
import { useFadeInBeforeUse } from './fade_in_before_use'
import { pressWithKey } from './press_with_key'

interface TappableProps extends Omit<PressableProps, 'style' | 'onPress' | 'children'> {
  readonly onPress?: () => void
  /** True if a tap spends money, coins, scans or a coupon. The view then fades in before it accepts taps. */
  readonly isSpending?: boolean
  /** Hint for screen readers, which then announce the view as disabled. The view still accepts taps. */
  readonly disabledHint?: string
  readonly style?: StyleProp<ViewStyle>
  readonly children?: ReactNode
}

/** Base of all tappable views. */
export function Tappable({
  role,
  onPress,
  isSpending = false,
  disabledHint,
  disabled,
  style,
  ...others
}: TappableProps) {
  const view = useRef<View>(null)
  const { opacity, isReady } = useFadeInBeforeUse(view, isSpending && !disabled, others['aria-label'])
  useAnnouncedAsDisabled(view, disabled ? undefined : disabledHint)
  // A disabled `Pressable` would also mark the links inside it as disabled.
  if (disabled && !role) return <View {...others} style={style} />
  // Call `onPress` without the touch event. In a dialog with `onPress={close}`, the event would become the result of the
  // dialog.
  function press(): void {
    if (isReady()) onPress?.()
  }
  // In browsers, `Pressable` ignores the space key for checkboxes and radio buttons.
  const isToggle = role === 'checkbox' || role === 'radio'
  return (
    <Pressable
      {...others}
      {...(disabledHint && { 'aria-disabled': true, accessibilityHint: disabledHint })}
      ref={view}
      {...(isToggle && onPress && !disabled && pressWithKey(' ', onPress))}
      role={role}
      onPress={onPress && press}
      disabled={disabled || undefined} // false would override `aria-disabled`
      style={({ pressed, hovered }: { readonly pressed: boolean; readonly hovered?: boolean }) => [
        style,
        // Cards that contain buttons have no role, and no hover effect.
        hovered && role && { opacity: 0.85 },
        pressed && pressedStyle,
        opacity < 1 && { opacity },
      ]}
    />
  )
}

const pressedStyle = { opacity: 0.6 }

/** Shows that the user is pressing a link inside a text. */
export function useTextPressFeedback() {
  const [isPressed, setIsPressed] = useState(false)
  const release = () => setIsPressed(false)
  return {
    style: isPressed && pressedStyle,
    handlers: {
      suppressHighlighting: true,
      onStartShouldSetResponder: () => true,
      onResponderGrant: () => setIsPressed(true),
      onResponderRelease: release,
      onResponderTerminate: release,
    },
  }
}
