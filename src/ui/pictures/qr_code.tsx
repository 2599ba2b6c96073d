import { useMemo } from 'react'
import { View } from 'react-native'
import Svg, { Path, Rect } from 'react-native-svg'
import { qrCodeOf } from '../../core/qr_code'

interface QrCodeProps {
  readonly text: string
  /** Includes the white margin, which scanners need. */
  readonly width: number
  readonly label: string
}

export function QrCode({ text, width, label }: QrCodeProps) {
  const { path, size } = useMemo(() => qrCodeOf(text), [text])
  return (
    <View role="img" accessible aria-label={label} style={{ width, height: width }}>
      <Svg width={width} height={width} viewBox={`${-MARGIN} ${-MARGIN} ${size + 2 * MARGIN} ${size + 2 * MARGIN}`}>
        <Rect x={-MARGIN} y={-MARGIN} width="100%" height="100%" fill="#FFFFFF" />
        <Path d={path} fill="#000000" />
      </Svg>
    </View>
  )
}

const MARGIN = 4
