import { useEffect, useState } from 'react'
import { Animated, StyleSheet } from 'react-native'
import { nativeDriver } from '../motion'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colorStyles, colors, space, touchTarget } from '../theme'

interface SwitchRowProps {
  readonly label: string
  readonly isOn: boolean
  readonly isLocked?: boolean
  readonly onChange: (isOn: boolean) => void
  readonly testID?: string
}

export function SwitchRow({ label, isOn, isLocked, onChange, testID }: SwitchRowProps) {
  const [knobPosition] = useState(() => new Animated.Value(isOn ? 1 : 0))
  useEffect(() => {
    Animated.timing(knobPosition, { toValue: isOn ? 1 : 0, duration: 150, ...nativeDriver }).start()
  }, [knobPosition, isOn])
  const translateX = knobPosition.interpolate({ inputRange: [0, 1], outputRange: [0, WIDTH - HEIGHT] })
  return (
    <Tappable
      role="switch"
      aria-label={label}
      aria-checked={isOn}
      aria-disabled={isLocked}
      disabled={isLocked}
      onPress={() => onChange(!isOn)}
      testID={testID}
      style={styles.row}
    >
      <Text kind="callout" style={styles.label}>
        {label}
      </Text>
      <Animated.View style={[styles.track, isOn && styles.on, isLocked && styles.locked]}>
        <Animated.View style={[styles.knob, { transform: [{ translateX }] }]} />
      </Animated.View>
    </Tappable>
  )
}

const WIDTH = 50
const HEIGHT = 30
const MARGIN = 3

const styles = StyleSheet.create({
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.xs },
  label: { flex: 1 },
  track: {
    width: WIDTH,
    height: HEIGHT,
    borderRadius: HEIGHT / 2,
    padding: MARGIN,
    backgroundColor: colorStyles.system_grey_1,
  },
  on: { backgroundColor: colors.primary },
  locked: { opacity: 0.5 },
  knob: {
    width: HEIGHT - 2 * MARGIN,
    height: HEIGHT - 2 * MARGIN,
    borderRadius: HEIGHT / 2,
    backgroundColor: colors.surface,
  },
})
