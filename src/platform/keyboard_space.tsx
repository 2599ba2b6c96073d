import { useCallback, useEffect, useRef, useState } from 'react'
import { Keyboard, KeyboardAvoidingView, Platform, View, type ViewProps } from 'react-native'

export interface KeyboardSpaceProps extends ViewProps {
  /** So much at its lower end is empty, and may lie below the keyboard. */
  readonly emptyBottom?: number
}

/** Ends where the keyboard begins, so that what it holds is never below it. */
export const KeyboardSpace = Platform.OS === 'ios' ? SpaceOnIos : SpaceOnAndroid

export const putKeyboardAway = (): void => Keyboard.dismiss()

/** Moves with the keyboard. It has to begin at the upper edge of the screen. */
function SpaceOnIos({ emptyBottom = 0, ...view }: KeyboardSpaceProps) {
  return <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={-emptyBottom} {...view} />
}

function SpaceOnAndroid({ emptyBottom = 0, style, ...view }: KeyboardSpaceProps) {
  const space = useRef<View>(null)
  const keyboardTop = useRef<number | null>(null)
  const [covered, setCovered] = useState(0)

  const makeRoom = useCallback(() => {
    const top = keyboardTop.current
    if (top === null) return setCovered(0)
    space.current?.measureInWindow((_x, y, _width, height) => setCovered(Math.max(0, y + height - emptyBottom - top)))
  }, [emptyBottom])

  useEffect(() => {
    const follow = (top: number | null) => {
      keyboardTop.current = top
      makeRoom()
    }
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => follow(endCoordinates.screenY))
    const hidden = Keyboard.addListener('keyboardDidHide', () => follow(null))
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [makeRoom])

  // What lies around it can make room, too.
  return <View ref={space} onLayout={makeRoom} {...view} style={[style, covered > 0 && { paddingBottom: covered }]} />
}
