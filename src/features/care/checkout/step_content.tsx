import type { ReactNode } from 'react'
import { Animated, StyleSheet } from 'react-native'
import { useFadeIn } from '../../../ui/motion'

export function StepContent({ children }: { readonly children: ReactNode }) {
  const opacity = useFadeIn(150)
  return <Animated.View style={[styles.step, { opacity }]}>{children}</Animated.View>
}

const styles = StyleSheet.create({ step: { flex: 1 } })
