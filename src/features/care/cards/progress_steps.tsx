import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { ProgressCardDataProgress } from '../../../api/care/card'
import { Icon } from '../../../ui/icon'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'

type StepStatus = 'done' | 'current' | 'ahead'

/** How far something has come, as the server says it. */
export function ProgressSteps({ progress }: { readonly progress: ProgressCardDataProgress | null }) {
  const { allSteps = [], currentStep = null } = progress ?? {}
  const reached = allSteps.indexOf(currentStep ?? '')
  const statusOf = (step: string) =>
    step === currentStep ? 'current' : allSteps.indexOf(step) < reached ? 'done' : 'ahead'
  return <Steps steps={allSteps.map((step) => ({ label: step, status: statusOf(step) }))} />
}

interface StepsProps {
  readonly steps: readonly { readonly label: string; readonly status: StepStatus }[]
}

/** From left to right, joined by a line. */
export function Steps({ steps }: StepsProps) {
  if (steps.length === 0) return null
  return (
    <View style={styles.steps} role="list">
      {steps.map(({ label, status }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two steps can have the same name
        <View key={place} style={styles.step} role="listitem">
          <Text kind="caption" color={status === 'current' ? 'text' : 'textSoft'} centred>
            {label}
          </Text>
          <View style={styles.track}>
            <View style={[styles.line, place === 0 && styles.hidden]} />
            <Dot status={status} />
            <View style={[styles.line, place === steps.length - 1 && styles.hidden]} />
          </View>
        </View>
      ))}
    </View>
  )
}

function Dot({ status }: { readonly status: StepStatus }) {
  return (
    <View style={[styles.dot, status !== 'ahead' && styles.filled]}>
      {status === 'done' && <Icon name="check" size={14} color={colors.onPrimary} />}
      {status === 'current' && (
        <ActivityIndicator size="small" color={colors.onPrimary} style={styles.turning} aria-hidden />
      )}
    </View>
  )
}

const DOT = 22

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', marginTop: space.m },
  step: { flex: 1, justifyContent: 'flex-end', gap: space.xs },
  track: { flexDirection: 'row', alignItems: 'center' },
  line: { flex: 1, height: 1, backgroundColor: colors.primary },
  hidden: { backgroundColor: 'transparent' },
  dot: {
    width: DOT,
    height: DOT,
    borderRadius: DOT / 2,
    borderWidth: 2,
    borderColor: colors.primary,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  turning: { transform: [{ scale: 0.65 }] },
  filled: { backgroundColor: colors.primary },
})
