import icons from 'feather-icons/dist/icons.json'
import { SvgXml } from 'react-native-svg'

/** The Feather font holds its icons in the order of their names, from here on. */
const FIRST_CODE_POINT = 0xe900
const inOrder = Object.entries(icons)
  .sort(([one], [other]) => (one < other ? -1 : 1))
  .map(([, drawing]) => drawing)

interface FeatherIconProps {
  readonly codePoint: number
  readonly size: number
  readonly color: string
}

/** An icon that the server names by its place in the Feather font. */
export function FeatherIcon({ codePoint, size, color }: FeatherIconProps) {
  const drawing = inOrder[codePoint - FIRST_CODE_POINT]
  if (!drawing) return null
  const look = `fill="none" stroke="${color}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`
  return <SvgXml xml={`<svg viewBox="0 0 24 24" ${look}>${drawing}</svg>`} width={size} height={size} aria-hidden />
}
