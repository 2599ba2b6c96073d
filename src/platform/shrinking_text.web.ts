import { useLayoutEffect, useRef } from 'react'
import type { Text } from 'react-native'

/** The properties of a text whose letters get smaller where it is too long for its line. Browsers have no such option. */
export function useShrinkingText(isOn: boolean, fontSize: number) {
  const ref = useRef<Text>(null)
  useLayoutEffect(() => {
    const text = ref.current as unknown as HTMLElement | null
    const place = text?.parentElement
    if (!isOn || !text || !place) return

    function shrink(): void {
      if (!text) return
      let size = fontSize
      text.style.fontSize = `${size}px`
      // Where the browser rounds the widths of letters, the first smaller size may still be too large.
      while (text.scrollWidth > text.clientWidth && size > fontSize / 2) {
        const fitting = Math.floor((size * text.clientWidth * 10) / text.scrollWidth) / 10
        size = Math.max(fitting, fontSize / 2)
        text.style.fontSize = `${size}px`
      }
      // A text that is a fraction of a pixel too wide would lose its last letters to the ellipsis.
      text.style.textOverflow = size > fontSize / 2 ? 'clip' : 'ellipsis'
    }
    shrink()
    const observer = new ResizeObserver(shrink)
    observer.observe(place)
    document.fonts.addEventListener('loadingdone', shrink)
    return () => {
      observer.disconnect()
      document.fonts.removeEventListener('loadingdone', shrink)
    }
  })
  return isOn ? { ref } : undefined
}
