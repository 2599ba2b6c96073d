import { View } from 'react-native'
import Svg, { Circle, Ellipse, G, Path } from 'react-native-svg'

export function MailPicture({ width = 220 }: { readonly width?: number }) {
  return (
    <View aria-hidden>
      <Svg width={width} height={width * 0.8} viewBox="0 0 240 192">
        <Path d="M28 108C14 60 62 14 118 16S226 50 220 106 172 172 118 174 42 156 28 108Z" fill="#E3F3F0" />
        <Circle cx={206} cy={44} r={7} fill="#FF7A59" />
        <Circle cx={34} cy={58} r={5} fill="#41BCB1" />
        <Circle cx={214} cy={134} r={4} fill="#0A827A" />
        <Ellipse cx={120} cy={172} rx={64} ry={6} fill="#0F1F1D" opacity={0.08} />
        <Path d="M60 88 113 47a11 11 0 0 1 14 0l53 41v68a10 10 0 0 1-10 10H70a10 10 0 0 1-10-10Z" fill="#07665F" />
        <Path d="M74 44a8 8 0 0 1 8-8h76a8 8 0 0 1 8 8v84H74Z" fill="#FFFFFF" />
        <G transform="translate(120 70) rotate(24)">
          <Path d="M0 26C18 18 19 4 0-10C-19 4-18 18 0 26Z" fill="#FF7A59" />
          <Path d="M0 20V4" stroke="#FFFFFF" strokeWidth={2.6} strokeLinecap="round" />
        </G>
        <Path d="M92 106h56M100 116h40" stroke="#A9DAD4" strokeWidth={4} strokeLinecap="round" />
        <Path d="M60 92l60 42 60-42v64a10 10 0 0 1-10 10H70a10 10 0 0 1-10-10Z" fill="#0A827A" />
        <Path d="M63 163l46-36M177 163l-46-36" stroke="#07665F" strokeWidth={3} strokeLinecap="round" />
      </Svg>
    </View>
  )
}
