import { type ReactNode, useState } from 'react'
import { Pressable, type PressableProps, type StyleProp, View, type ViewStyle } from 'react-native'
import { pressWithKey } from './press_with_key'

interface TappableProps extends Omit<PressableProps, 'style' | 'onPress' | 'children'> {
  readonly onPress?: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly children?: ReactNode
}

/**
 * Whatever can be tapped. It fades under the finger, and a little under the mouse. `onPress` is not told of the touch:
 * a dialog's `close` would take it for the answer.
 */
export function Tappable({ role, onPress, disabled, style, ...others }: TappableProps) {
  // A disabled card around links must not make them count as disabled, too.
  if (disabled && !role) return <View {...others} style={style} />
  // Browsers press buttons at the space bar by themselves.
  const isTicked = role === 'checkbox' || role === 'radio'
  return (
    <Pressable
      {...others}
      {...(isTicked && onPress && !disabled && pressWithKey(' ', onPress))}
      role={role}
      onPress={onPress && (() => onPress())}
      disabled={disabled}
      style={({ pressed, hovered }: { readonly pressed: boolean; readonly hovered?: boolean }) => [
        style,
        // What is no control by itself, such as a whole card around some, stays as it is.
        hovered && role && { opacity: 0.85 },
        pressed && underFinger,
      ]}
    />
  )
}

const underFinger = { opacity: 0.6 }

/** The same for a link inside a text, which has to be a text itself. */
export function useTouchOfText() {
  const [isTouched, setIsTouched] = useState(false)
  const letGo = () => setIsTouched(false)
  return {
    look: isTouched && underFinger,
    handlers: {
      // iOS has a look of its own for this.
      suppressHighlighting: true,
      onStartShouldSetResponder: () => true,
      onResponderGrant: () => setIsTouched(true),
      onResponderRelease: letGo,
      onResponderTerminate: letGo,
    },
  }
}
