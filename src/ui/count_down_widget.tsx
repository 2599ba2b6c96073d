import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'
import { useCountDown } from './count_down'
import { nativeDriver, useReducedMotion } from './motion'
import { Text } from './text'

interface CountDownProps {
  readonly endTime: number
  /** Not called if `endTime` is already in the past. */
  readonly onEnd?: () => void
  readonly itemSize: number
  readonly digitStyle?: TextStyle
  readonly separatorColor?: string
  readonly style?: ViewStyle
  readonly itemStyle?: ViewStyle
  readonly blinkingItemStyle?: ViewStyle
  readonly blinkBelowMinutes?: number
}

export function CountDownWidget({
  endTime,
  onEnd,
  itemSize,
  digitStyle,
  separatorColor,
  style,
  itemStyle,
  blinkingItemStyle = orangeItem,
  blinkBelowMinutes,
}: CountDownProps) {
  const { t } = useTranslation()
  const remaining = useCountDown(endTime, onEnd)
  const isMotionReduced = useReducedMotion()
  const [opacity] = useState(() => new Animated.Value(1))
  const isBlinking = blinkBelowMinutes !== undefined && Math.floor(remaining / 60) < blinkBelowMinutes

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of `remaining` must start one blink
  useEffect(() => {
    if (!isBlinking || isMotionReduced || remaining === 0) return
    const fade = (toValue: number) => Animated.timing(opacity, { toValue, duration: 250, ...nativeDriver })
    Animated.sequence([fade(0), fade(1)]).start()
  }, [isBlinking, remaining])

  const parts = [
    { name: t('countDown.hours'), value: Math.floor(remaining / 3600) },
    { name: t('countDown.minutes'), value: Math.floor(remaining / 60) % 60 },
    { name: t('countDown.seconds'), value: Math.floor(remaining) % 60 },
  ]
  return (
    <Animated.View style={[styles.row, style, { opacity }]} role="timer" testID="count_down">
      {parts.map(({ name, value }, index) => (
        <View key={name} style={styles.row}>
          {index > 0 && (
            <Text kind="title_3" style={[styles.separator, { color: isBlinking ? ORANGE : separatorColor }]}>
              :
            </Text>
          )}
          <View
            accessible
            aria-label={`${value} ${name}`}
            style={[styles.item, { width: itemSize, height: itemSize }, isBlinking ? blinkingItemStyle : itemStyle]}
          >
            <Text lines={1} style={digitStyle}>
              {String(value).padStart(2, '0')}
            </Text>
          </View>
        </View>
      ))}
    </Animated.View>
  )
}

const ORANGE = '#F6851F'
const orangeItem: ViewStyle = { backgroundColor: ORANGE, borderRadius: 4 }

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  item: { alignItems: 'center', justifyContent: 'center' },
  separator: { paddingHorizontal: 2 },
})
