import { colors } from './theme'

/** Returns the contrast ratio of two "#RRGGBB" colors, from 1 to 21. */
export function contrast(colorA: string, colorB: string): number {
  const [dark = 0, bright = 0] = [luminance(colorA), luminance(colorB)].sort((a, b) => a - b)
  return (bright + 0.05) / (dark + 0.05)
}

export function readableTextColor(backgrounds: readonly string[], preferredColor?: string): string {
  const lowestContrast = (text: string) => Math.min(...backgrounds.map((background) => contrast(text, background)))
  if (preferredColor && lowestContrast(preferredColor) >= MIN_TEXT_CONTRAST) return preferredColor
  return lowestContrast(colors.text) > lowestContrast(colors.onPrimary) ? colors.text : colors.onPrimary
}

/** Returns black if the background is too dark for any readable shade. */
export function darkenUntilReadable(background: string, textColor: string): string {
  if (contrast(background, textColor) >= MIN_TEXT_CONTRAST || textColor === '#000000') return textColor
  const darker = [1, 3, 5].map((start) => Math.floor(Number.parseInt(textColor.slice(start, start + 2), 16) * 0.95))
  return darkenUntilReadable(background, `#${darker.map((part) => part.toString(16).padStart(2, '0')).join('')}`)
}

const MIN_TEXT_CONTRAST = 4.5

function luminance(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const part = Number.parseInt(color.slice(start, start + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
