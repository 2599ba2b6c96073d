import { useLayoutEffect, useRef } from 'react'
import type { Text } from 'react-native'

/** Measures the text and reduces its font size until it fits into one line. Browsers can't do this automatically. */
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
      // Browsers can round the width of letters. So the first calculated size may still be too large, and the loop
      // tries a smaller one.
      while (text.scrollWidth > text.clientWidth && size > fontSize / 2) {
        const fittingSize = Math.floor((size * text.clientWidth * 10) / text.scrollWidth) / 10
        size = Math.max(fittingSize, fontSize / 2)
        text.style.fontSize = `${size}px`
      }
      // `scrollWidth` is rounded, so the text can still be a fraction of a pixel too wide. `ellipsis` would then hide
      // the last letters, but `clip` keeps them visible.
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
