import { type ReactNode, useState } from 'react'
import { Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from 'react-native'
import { pressWithKey } from './press_with_key'

interface TappableProps extends Omit<PressableProps, 'style' | 'onPress' | 'children'> {
  readonly onPress?: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly children?: ReactNode
}

/**
 * Base of all tappable views, with feedback for pressing and hovering. Calls `onPress` without the event. Otherwise
 * `onPress={close}` would return the event as the result of a dialog.
 */
export function Tappable({ role, onPress, disabled, style, ...others }: TappableProps) {
  // A disabled `Pressable` would also mark the links inside it as disabled.
  if (disabled && !role) return <View {...others} style={style} />
  // In browsers, `Pressable` handles the space key only for buttons.
  const isToggle = role === 'checkbox' || role === 'radio'
  return (
    <Pressable
      {...others}
      {...(isToggle && onPress && !disabled && pressWithKey(' ', onPress))}
      role={role}
      onPress={onPress && (() => onPress())}
      disabled={disabled}
      style={({ pressed, hovered }: { readonly pressed: boolean; readonly hovered?: boolean }) => [
        style,
        // No hover effect without a role, such as for a card that contains buttons.
        hovered && role && { opacity: 0.85 },
        pressed && pressedStyle,
      ]}
    />
  )
}

const pressedStyle = { opacity: 0.6 }

/** Press feedback for links inside a text. They must be texts themselves, so they can't use `Tappable`. */
export function useTextPressFeedback() {
  const [isPressed, setIsPressed] = useState(false)
  const release = () => setIsPressed(false)
  return {
    style: isPressed && pressedStyle,
    handlers: {
      // Disables the highlight of iOS.
      suppressHighlighting: true,
      onStartShouldSetResponder: () => true,
      onResponderGrant: () => setIsPressed(true),
      onResponderRelease: release,
      onResponderTerminate: release,
    },
  }
}
