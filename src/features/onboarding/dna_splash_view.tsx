import { LinearGradient } from 'expo-linear-gradient'
import type { ReactNode } from 'react'
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native'
import { AppConfig } from '../../session/build_settings'
import { useFadeIn } from '../../ui/motion'
import { Logo } from '../../ui/pictures/logo'
import { Helix } from './helix'

const fade = ['#FFFFFF', '#FFFFFF00', '#FFFFFF00', '#FFFFFF'] as const

interface DNASplashViewProps {
  readonly height: number
  readonly children?: ReactNode
}

export function DNASplashView({ height, children }: DNASplashViewProps) {
  const { width } = useWindowDimensions()
  const strandWidth = width > 700 ? 180 : 96
  return (
    <View style={[styles.band, { height }]}>
      <Animated.View style={[styles.strands, { opacity: useFadeIn(500) }]}>
        {(['left', 'right'] as const).map((side) => (
          <View
            key={side}
            style={[
              styles.strand,
              { [side]: -strandWidth * 0.3, transform: [{ scaleX: side === 'left' ? 1 : -1 }, { rotate: '16deg' }] },
            ]}
          >
            <Helix width={strandWidth} height={height * 1.2} />
          </View>
        ))}
        <LinearGradient colors={fade} locations={[0, 0.25, 0.75, 1]} style={StyleSheet.absoluteFill} />
      </Animated.View>
      {children ?? <Logo app={AppConfig.appName} height={width / (AppConfig.isCare ? 10 : 6.5)} />}
    </View>
  )
}

const styles = StyleSheet.create({
  band: { width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  strands: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
  strand: { position: 'absolute' },
})
