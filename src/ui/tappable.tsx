import { type ReactNode, useState } from 'react'
import { Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from 'react-native'
import { pressWithKey } from './press_with_key'

interface TappableProps extends Omit<PressableProps, 'style' | 'onPress' | 'children'> {
  readonly onPress?: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly children?: ReactNode
}

/**
 * Base of all tappable views, with feedback for pressing and hovering. Calls `onPress` without the touch event.
 * Otherwise, `onPress={close}` would close a dialog with the event as its result.
 */
export function Tappable({ role, onPress, disabled, style, ...others }: TappableProps) {
  // A disabled `Pressable` would also mark the links inside it as disabled.
  if (disabled && !role) return <View {...others} style={style} />
  // In browsers, `Pressable` reacts to the space key only if it is a button. Let checkboxes and radio buttons react,
  // too.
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
        // Views without a role, such as cards that contain buttons, have no hover effect.
        hovered && role && { opacity: 0.85 },
        pressed && pressedStyle,
      ]}
    />
  )
}

const pressedStyle = { opacity: 0.6 }

/** Feedback for pressing a link inside a text. Such a link must be a text itself, so it can't be a `Tappable`. */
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
