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
      text.style.fontSize = `${fontSize}px`
      const share = text.clientWidth / text.scrollWidth
      if (share < 1) text.style.fontSize = `${Math.floor(fontSize * Math.max(share, 0.5) * 10) / 10}px`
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
