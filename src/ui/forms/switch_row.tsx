import { useEffect, useState } from 'react'
import { Animated, StyleSheet } from 'react-native'
import { useNativeDriver } from '../motion'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colorStyles, colors, space, touchTarget } from '../theme'

interface SwitchRowProps {
  readonly label: string
  readonly isOn: boolean
  /** It stays as it is. */
  readonly isLocked?: boolean
  readonly onChange: (isOn: boolean) => void
  readonly testID?: string
}

/** Something that holds or not, with its switch at the end of the line. A tap anywhere on the line changes it. */
export function SwitchRow({ label, isOn, isLocked, onChange, testID }: SwitchRowProps) {
  const [place] = useState(() => new Animated.Value(isOn ? 1 : 0))
  useEffect(() => {
    Animated.timing(place, { toValue: isOn ? 1 : 0, duration: 150, useNativeDriver }).start()
  }, [place, isOn])
  const translateX = place.interpolate({ inputRange: [0, 1], outputRange: [0, WIDTH - HEIGHT] })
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
