import { type RefObject, useLayoutEffect } from 'react'
import type { View } from 'react-native'

/** In browsers, `Pressable` ignores `aria-disabled` and hints unless it also ignores taps. */
export function useAnnouncedAsDisabled(view: RefObject<View | null>, hint: string | undefined): void {
  useLayoutEffect(() => {
    const element = view.current as unknown as HTMLElement | null
    if (!element || !hint) return
    const attributes = { 'aria-disabled': 'true', 'aria-description': hint }
    for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value)
    return () => {
      for (const name of Object.keys(attributes)) element.removeAttribute(name)
    }
  }, [view, hint])
}
