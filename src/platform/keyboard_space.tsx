import { useCallback, useEffect, useRef, useState } from 'react'
import { Keyboard, KeyboardAvoidingView, Platform, View, type ViewProps } from 'react-native'

export interface KeyboardSpaceProps extends ViewProps {
  /** Height of an empty area at the bottom that the keyboard may cover. */
  readonly emptyBottom?: number
}

/** Keeps the content above the keyboard. */
export const KeyboardSpace = Platform.OS === 'ios' ? SpaceOnIos : SpaceOnAndroid

export const dismissKeyboard = (): void => Keyboard.dismiss()

/** Only works if the parent view starts at the top of the screen. */
function SpaceOnIos({ emptyBottom = 0, ...view }: KeyboardSpaceProps) {
  return <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={-emptyBottom} {...view} />
}

function SpaceOnAndroid({ emptyBottom = 0, style, ...view }: KeyboardSpaceProps) {
  const space = useRef<View>(null)
  const keyboardTop = useRef<number | null>(null)
  const [padding, setPadding] = useState(0)

  const updatePadding = useCallback(() => {
    const top = keyboardTop.current
    if (top === null) return setPadding(0)
    space.current?.measureInWindow((_x, y, _width, height) => setPadding(Math.max(0, y + height - emptyBottom - top)))
  }, [emptyBottom])

  useEffect(() => {
    const onKeyboardMoved = (top: number | null) => {
      keyboardTop.current = top
      updatePadding()
    }
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
      onKeyboardMoved(endCoordinates.screenY),
    )
    const hidden = Keyboard.addListener('keyboardDidHide', () => onKeyboardMoved(null))
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [updatePadding])

  // This view can move when the keyboard opens, so `onLayout` updates the padding.
  return (
    <View ref={space} onLayout={updatePadding} {...view} style={[style, padding > 0 && { paddingBottom: padding }]} />
  )
}
