import { View } from 'react-native'
import Svg, { Circle, G, Path, Rect } from 'react-native-svg'

interface LinkPictureProps {
  readonly isBroken?: boolean
}

export function LinkPicture({ isBroken = false }: LinkPictureProps) {
  const gap = isBroken ? 15 : 0
  return (
    <View aria-hidden>
      <Svg width={200} height={160} viewBox="0 0 240 192">
        <Path d="M28 108C14 60 62 14 118 16S226 50 220 106 172 172 118 174 42 156 28 108Z" fill="#E3F3F0" />
        <Circle cx={206} cy={44} r={7} fill="#FF7A59" />
        <Circle cx={34} cy={58} r={5} fill="#41BCB1" />
        <G transform="translate(120 98) rotate(-32)" fill="none" strokeWidth={14}>
          <Rect x={-64 - gap} y={-20} width={72} height={40} rx={20} stroke="#0A827A" />
          <Rect x={-8 + gap} y={-20} width={72} height={40} rx={20} stroke="#FF7A59" />
          {!isBroken && <Path d="M-20-20H-12A20 20 0 0 1 8 0" stroke="#0A827A" />}
          {isBroken && <Path d="M-4-34-10-46M4-34 10-46" stroke="#07665F" strokeWidth={5} strokeLinecap="round" />}
        </G>
      </Svg>
    </View>
  )
}
