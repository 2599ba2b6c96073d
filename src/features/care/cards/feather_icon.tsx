import { SvgXml } from 'react-native-svg'
import { featherDrawing } from './feather_drawing'

interface FeatherIconProps {
  readonly codePoint: number
  readonly size: number
  readonly color: string
}

export function FeatherIcon({ codePoint, size, color }: FeatherIconProps) {
  const drawing = featherDrawing(codePoint)
  if (!drawing) return null
  const look = `fill="none" stroke="${color}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`
  return <SvgXml xml={`<svg viewBox="0 0 24 24" ${look}>${drawing}</svg>`} width={size} height={size} aria-hidden />
}
