import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { VitaminDataCycleData } from '../../../api/care/supplement_plan'
import { IconButton } from '../../../ui/icon_button'
import { Text } from '../../../ui/text'
import { colors, radius, touchTarget } from '../../../ui/theme'

interface HeaderOfCalendarProps {
  readonly cycle: VitaminDataCycleData | null | undefined
  readonly onPrevious?: (cycleId: number) => void
  readonly onNext?: (cycleId: number) => void
}

export function HeaderOfCalendar({ cycle, onPrevious, onNext }: HeaderOfCalendarProps) {
  const { t } = useTranslation()
  const { currentCycleNo = 0, previousCycleId, nextCycleId, canViewNextCycle } = cycle ?? {}
  const totalCycle = cycle?.totalCycle ?? 0
  const hasPrevious = onPrevious && currentCycleNo > 1
  const hasNext = onNext && currentCycleNo !== totalCycle
  return (
    <View style={styles.header}>
      {hasPrevious ? (
        <IconButton
          icon="previous"
          color={colors.primary}
          label={t('careCalendar.previousCycle')}
          onPress={previousCycleId ? () => onPrevious(previousCycleId) : undefined}
        />
      ) : (
        <View style={styles.gap} />
      )}
      <View style={styles.cycle} accessibilityLiveRegion="polite">
        <Text kind="subheadline" color="textSoft">
          {t('careCalendar.yourMonth')}
        </Text>
        <Text kind="headline" color="primary">{`${currentCycleNo} / ${totalCycle}`}</Text>
      </View>
      {hasNext ? (
        <IconButton
          icon="forward"
          color={colors.primary}
          label={t('careCalendar.nextCycle')}
          onPress={canViewNextCycle && nextCycleId ? () => onNext(nextCycleId) : undefined}
        />
      ) : (
        <View style={styles.gap} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: radius.round,
    backgroundColor: colors.primarySoft,
  },
  gap: { width: touchTarget, height: touchTarget },
  cycle: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
})
