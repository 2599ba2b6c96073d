import MaskedView from '@react-native-masked-view/masked-view'
import { LinearGradient } from 'expo-linear-gradient'
import type { ReactElement } from 'react'
import { View } from 'react-native'

export interface GradientPaintProps {
  readonly colors: readonly [string, string, ...string[]]
  readonly children: ReactElement
}

export function GradientPaint({ colors, children }: GradientPaintProps) {
  return (
    <MaskedView maskElement={children}>
      <LinearGradient colors={colors} start={{ x: 0, y: 0.5 }} end={{ x: 1, y: 0.5 }}>
        <View style={{ opacity: 0 }}>{children}</View>
      </LinearGradient>
    </MaskedView>
  )
}
