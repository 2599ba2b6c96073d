import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native'
import type { ProgressCardDataProgress } from '../../../api/care/card'
import { Icon } from '../../../ui/icon'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'

type StepStatus = 'done' | 'current' | 'upcoming'

export function ProgressSteps({ progress }: { readonly progress: ProgressCardDataProgress | null }) {
  const { allSteps = [], currentStep = null } = progress ?? {}
  const currentIndex = allSteps.indexOf(currentStep ?? '')
  const statusOf = (step: string) =>
    step === currentStep ? 'current' : allSteps.indexOf(step) < currentIndex ? 'done' : 'upcoming'
  return <Steps steps={allSteps.map((step) => ({ label: step, status: statusOf(step) }))} />
}

interface StepsProps {
  readonly steps: readonly { readonly label: string; readonly status: StepStatus }[]
}

/** Horizontal list of steps. Scrolls to the current step if the list is too wide. */
export function Steps({ steps }: StepsProps) {
  const strip = useRef<ScrollView>(null)
  if (steps.length === 0) return null
  return (
    // `tabIndex` lets users scroll with the arrow keys.
    <ScrollView
      ref={strip}
      horizontal
      tabIndex={0}
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.content}
    >
      <View role="list" style={styles.steps}>
        {steps.map((step, index) => (
          <Step
            // biome-ignore lint/suspicious/noArrayIndexKey: two steps can have the same name
            key={index}
            {...step}
            isFirst={index === 0}
            isLast={index === steps.length - 1}
            onPlaced={(x) =>
              step.status === 'current' && strip.current?.scrollTo({ x: x - 2 * MIN_STEP_WIDTH, animated: false })
            }
          />
        ))}
      </View>
    </ScrollView>
  )
}

interface StepProps {
  readonly label: string
  readonly status: StepStatus
  readonly isFirst: boolean
  readonly isLast: boolean
  readonly onPlaced: (x: number) => void
}

function Step({ label, status, isFirst, isLast, onPlaced }: StepProps) {
  const { t } = useTranslation()
  return (
    <View
      accessible
      role="listitem"
      aria-label={status === 'done' ? `${label}, ${t('app.done')}` : label}
      onLayout={({ nativeEvent }) => onPlaced(nativeEvent.layout.x)}
      style={styles.step}
    >
      <Text kind="caption" color={status === 'current' ? 'text' : 'textSoft'} centered>
        {label}
      </Text>
      <View style={styles.track}>
        <View style={[styles.line, isFirst && styles.hidden]} />
        <Dot status={status} />
        <View style={[styles.line, isLast && styles.hidden]} />
      </View>
    </View>
  )
}

function Dot({ status }: { readonly status: StepStatus }) {
  return (
    <View style={[styles.dot, status !== 'upcoming' && styles.filled]}>
      {status === 'done' && <Icon name="check" size={14} color={colors.onPrimary} />}
      {status === 'current' && (
        <ActivityIndicator size="small" color={colors.onPrimary} style={styles.turning} aria-hidden />
      )}
    </View>
  )
}

const DOT = 22
const MIN_STEP_WIDTH = 64

const styles = StyleSheet.create({
  // The list is wider than the other content of the card, so that five steps fit on a phone with a width of 360.
  strip: { marginTop: space.m, marginHorizontal: -12 },
  content: { flexGrow: 1 },
  steps: { flexGrow: 1, flexDirection: 'row' },
  step: { flexGrow: 1, width: MIN_STEP_WIDTH, justifyContent: 'flex-end', gap: space.xs },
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
