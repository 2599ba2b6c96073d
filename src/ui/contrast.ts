import { colors } from './theme'

/** How well two colours ("#RRGGBB") can be told apart, from 1 to 21. Letters need 4.5 to be read in the sun. */
export function contrast(one: string, other: string): number {
  const [dark = 0, bright = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b)
  return (bright + 0.05) / (dark + 0.05)
}

/** The letters that are wanted, as long as everybody can read them on all of these grounds; else dark or white ones. */
export function lettersOn(grounds: readonly string[], wanted?: string): string {
  const legibility = (letters: string) => Math.min(...grounds.map((ground) => contrast(letters, ground)))
  if (wanted && legibility(wanted) >= READABLE) return wanted
  return legibility(colors.text) > legibility(colors.onPrimary) ? colors.text : colors.onPrimary
}

/** The wanted colour, only as much darker as letters have to be on this bright ground. */
export function inkOn(ground: string, wanted: string): string {
  if (contrast(ground, wanted) >= READABLE) return wanted
  const darker = [1, 3, 5].map((place) => Math.floor(Number.parseInt(wanted.slice(place, place + 2), 16) * 0.95))
  return inkOn(ground, `#${darker.map((part) => part.toString(16).padStart(2, '0')).join('')}`)
}

const READABLE = 4.5

function luminance(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((place) => {
    const part = Number.parseInt(color.slice(place, place + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
