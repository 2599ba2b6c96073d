import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { useLoopingAnimation } from '../motion'
import { colorStyles } from '../theme'

export function DNALoading() {
  const { t } = useTranslation()
  const turn = useLoopingAnimation('turn', 2400)

  return (
    <View
      style={styles.container}
      accessible
      role="progressbar"
      aria-label={t('dialog.pleaseWait')}
      testID="dna_loading"
    >
      <View style={styles.strand}>
        {rows.map((row) => (
          <View key={row} style={styles.row}>
            <Animated.View style={[styles.dot, styles.behind, rotation(turn, row / rows.length + 0.5)]} />
            <Animated.View style={[styles.dot, rotation(turn, row / rows.length)]} />
          </View>
        ))}
      </View>
    </View>
  )
}

const rows = [0, 1, 2, 3, 4, 5, 6]
const STEPS = 16
const RADIUS = 24

/** Moves a dot from side to side and changes its size, so that the DNA strand seems to rotate. */
function rotation(turn: Animated.Value, phase: number) {
  const steps = Array.from({ length: STEPS + 1 }, (_, step) => step / STEPS)
  const angle = (step: number) => 2 * Math.PI * (step + phase)
  return {
    transform: [
      {
        translateX: turn.interpolate({
          inputRange: steps,
          outputRange: steps.map((step) => RADIUS * Math.sin(angle(step))),
        }),
      },
      {
        scale: turn.interpolate({
          inputRange: steps,
          outputRange: steps.map((step) => 0.75 + 0.25 * Math.cos(angle(step))),
        }),
      },
    ],
  }
}

const styles = StyleSheet.create({
  container: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', minHeight: 120 },
  strand: { width: 120, gap: 2 },
  row: { height: 11, alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', width: 11, height: 11, borderRadius: 6, backgroundColor: colorStyles.system_turquoise },
  behind: { backgroundColor: '#F6851F' },
})
