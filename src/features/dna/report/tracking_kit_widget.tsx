import Check from 'lucide-react-native/icons/check'
import Clock from 'lucide-react-native/icons/clock'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { timeStamp } from '../../../core/date_format'
import { Badge } from '../../../ui/badge'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { failureMessage } from '../../../ui/failure_message'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { GroupHeading } from './group_heading'
import type { TrackingModel } from './report_bloc'

export function TrackingKitWidget({ trackings }: { readonly trackings: readonly TrackingModel[] }) {
  const { t } = useTranslation()
  return (
    <View style={styles.section}>
      <GroupHeading title={t('reportPage.tracking.title')} />
      <View style={styles.card} role="list" testID="reportPage_trackingList">
        {trackings.map((tracking, index) => (
          <TrackingStatus
            key={tracking.step}
            tracking={tracking}
            isFirst={index === 0}
            isLast={index === trackings.length - 1}
          />
        ))}
      </View>
    </View>
  )
}

export function FailedTracking({ onReload }: { readonly onReload: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.section}>
      <GroupHeading title={t('reportPage.tracking.title')} />
      <View style={[styles.card, styles.missing]}>
        <Text centered>{failureMessage(null)}</Text>
        <Button label={t('app.tryAgain')} kind="outlined" onPress={onReload} testID="reload" />
      </View>
    </View>
  )
}

const looks = {
  done: { color: colors.primary, icon: Check },
  processing: { color: colors.accent, icon: Clock },
  waiting: { color: colors.textSoft, icon: null },
} as const

const lookOf = (status: string | null): keyof typeof looks =>
  status === 'DONE' ? 'done' : status === 'PROCESSING' ? 'processing' : 'waiting'

interface TrackingStatusProps {
  readonly tracking: TrackingModel
  readonly isFirst: boolean
  readonly isLast: boolean
}

function TrackingStatus({ tracking: { step, status, date }, isFirst, isLast }: TrackingStatusProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const code = useSession((user) => user.kitCode)
  const look = lookOf(status)
  const { color, icon: Icon } = looks[look]
  const titles = {
    registered: t('reportPage.tracking.registeredKitId', { code }),
    arrivedAtVelmor: t('reportPage.tracking.arrivedAtVelmor'),
    arrivedAtLab: t('reportPage.tracking.arrivedAtLab'),
    reportIsReady: t('reportPage.tracking.yourReportIsReady'),
  }
  return (
    <View style={styles.step} role="listitem">
      <View style={styles.timeline}>
        <View style={[styles.line, isFirst && styles.hidden]} />
        <View style={[styles.dot, { backgroundColor: color }]}>
          {Icon && <Icon size={18} color={colors.onPrimary} aria-hidden />}
        </View>
        <View style={[styles.line, isLast && styles.hidden]} />
      </View>
      <View style={styles.texts}>
        <Text kind="headline" color={look === 'waiting' ? 'textSoft' : 'text'}>
          {titles[step]}
        </Text>
        <View style={styles.state}>
          <Badge
            text={t(`reportPage.tracking.status.${look}`)}
            textColor={colors.onPrimary}
            backgroundColor={color}
            style={styles.pill}
          />
          {date && (
            <Text kind="footnote" color="textSoft">
              {t('reportPage.tracking.on', { date: timeStamp(date, language).slice(0, 10) })}
            </Text>
          )}
        </View>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  section: { gap: space.s },
  card: { ...AppBoxDecoration.card, paddingHorizontal: space.m, paddingVertical: space.s },
  missing: { alignItems: 'center', gap: space.m, paddingVertical: space.l },
  step: { flexDirection: 'row', gap: space.m },
  timeline: { width: 30, alignItems: 'center' },
  line: { flex: 1, width: 2, backgroundColor: colors.border },
  hidden: { backgroundColor: 'transparent' },
  dot: { width: 30, height: 30, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: space.xs, paddingVertical: 12 },
  state: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  pill: { minWidth: 100 },
})
