import { LinearGradient } from 'expo-linear-gradient'
import type { ComponentProps, ReactNode } from 'react'
import { Platform, StyleSheet } from 'react-native'
import { GradientPaint } from '../platform/gradient_text'
import { readableTextColor } from './contrast'
import { Tappable } from './tappable'
import { Text } from './text'
import { radius, space } from './theme'

export const leftToRight = { start: { x: 0, y: 0.5 }, end: { x: 1, y: 0.5 } }

export type Gradient = readonly [string, string, ...string[]]

export function GradientText({
  gradient,
  style,
  ...text
}: ComponentProps<typeof Text> & { readonly gradient: Gradient }) {
  return (
    <GradientPaint colors={gradient}>
      <Text {...text} style={[style, { color: Platform.OS === 'web' ? 'transparent' : 'black' }]} />
    </GradientPaint>
  )
}

interface GradientButtonProps {
  readonly label: string
  readonly gradient: Gradient
  readonly onPressed?: () => void
  readonly borderRadius?: number
  readonly height?: number
  readonly testID?: string
  /** Shown instead of `label`. Screen readers still read `label`. */
  readonly children?: ReactNode
}

export function AppGradientButtonWidget({
  label,
  gradient,
  onPressed,
  borderRadius = radius.m,
  height = 44,
  testID,
  children,
}: GradientButtonProps) {
  return (
    <Tappable
      role="button"
      aria-label={label}
      disabled={!onPressed}
      onPress={onPressed}
      testID={testID}
      style={!onPressed && styles.disabled}
    >
      <LinearGradient colors={gradient} {...leftToRight} style={[styles.button, { minHeight: height, borderRadius }]}>
        {children ?? (
          <Text kind="button" centered style={{ color: readableTextColor(gradient) }}>
            {label}
          </Text>
        )}
      </LinearGradient>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.m },
  disabled: { opacity: 0.4 },
})
