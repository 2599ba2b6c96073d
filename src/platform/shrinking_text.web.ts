import { useLayoutEffect, useRef } from 'react'
import type { Text } from 'react-native'

/** Browsers can't shrink a text automatically, so this hook measures the text. */
export function useShrinkingText(isOn: boolean, fontSize: number) {
  const ref = useRef<Text>(null)
  useLayoutEffect(() => {
    const text = ref.current as unknown as HTMLElement | null
    const container = text?.parentElement
    if (!isOn || !text || !container) return

    function shrink(): void {
      if (!text) return
      let size = fontSize
      text.style.fontSize = `${size}px`
      // The calculated size can still be slightly too large, so repeat the calculation.
      while (text.scrollWidth > text.clientWidth && size > fontSize / 2) {
        const fittingSize = Math.floor((size * text.clientWidth * 10) / text.scrollWidth) / 10
        size = Math.max(fittingSize, fontSize / 2)
        text.style.fontSize = `${size}px`
      }
      // After rounding, the text can be slightly too wide. `clip` keeps the last letters visible.
      text.style.textOverflow = size > fontSize / 2 ? 'clip' : 'ellipsis'
    }
    shrink()
    const observer = new ResizeObserver(shrink)
    observer.observe(container)
    document.fonts.addEventListener('loadingdone', shrink)
    return () => {
      observer.disconnect()
      document.fonts.removeEventListener('loadingdone', shrink)
    }
  })
  return isOn ? { ref } : undefined
}
