import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import {
  type CareSubscriptionHistoryData,
  type CareTrackingStatus,
  careTrackingStatuses,
} from '../../../api/care/history'
import type { CarePackageData } from '../../../api/care/package_catalog'
import type { CarePackage } from '../../../session/care_package'
import { ExpansionCardWidget } from '../../../ui/expansion_card_widget'
import { dateText, periodText } from '../../../ui/formats'
import { CarePackageCardWidget } from '../../../ui/packages/care_package_badges'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { TrackingNumber } from '../../../ui/tracking_number'
import { ValueRow } from '../../../ui/value_row'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { Steps } from '../cards/progress_steps'
import { showCareDetailModal } from '../sheets/care_detail_modal'

interface CycleCardProps {
  readonly historyItem: CareSubscriptionHistoryData
  /** Undefined if the package is no longer sold. */
  readonly carePackageData: CarePackageData | undefined
  readonly initiallyExpanded: boolean
}

export function CareCycleCardWidget({ historyItem, carePackageData, initiallyExpanded }: CycleCardProps) {
  const { cycleId, package: carePackage, trackingStatus, shippingAddress, trackingNo } = historyItem
  const showPackage = (name: CarePackage) =>
    showCareDetailModal({ carePackage: name, description: carePackageData?.detail?.description ?? [] })
  return (
    <View style={styles.card}>
      <ExpansionCardWidget
        title={<DateHeader cycle={historyItem} />}
        initiallyExpanded={initiallyExpanded}
        storageKey={String(cycleId)}
      >
        <View style={styles.content}>
          {carePackage && (
            <CarePackageCardWidget carePackage={carePackage} onPressed={() => void showPackage(carePackage)} />
          )}
          {trackingStatus && <Tracking status={trackingStatus} />}
          {trackingStatus && hasReached('PACKED', trackingStatus) && <Certificate cycle={historyItem} />}
          {shippingAddress && <Address text={shippingAddress} />}
          {trackingNo && (
            <TrackingNumber
              number={trackingNo}
              carrier={
                <Text kind="subheadline" color="accent" style={styles.carrier}>
                  {historyItem.shippingCompany}
                </Text>
              }
            />
          )}
        </View>
      </ExpansionCardWidget>
    </View>
  )
}

function DateHeader({
  cycle: { cycleStartDate: start, cycleEndDate: end },
}: {
  readonly cycle: CareSubscriptionHistoryData
}) {
  return (
    <View style={styles.header}>
      <Text kind="headline" isHeader>
        {start ? dateText(start, 'MMMM yyyy') : '-'}
      </Text>
      {start && end && (
        <Text kind="footnote" color="textSoft">
          {periodText(start, end)}
        </Text>
      )}
    </View>
  )
}

function Tracking({ status }: { readonly status: CareTrackingStatus }) {
  const { t } = useTranslation()
  const steps = [
    ['paid', 'PENDING'],
    ['preparing', 'PRESCRIBED'],
    ['shipping', 'SHIPPING'],
    ['delivered', 'SUCCESS'],
  ] as const
  return (
    <Steps
      steps={steps.map(([step, from]) => ({
        label: t(`careSubscriptionHistoryPage.trackingStatus.${step}`),
        status: hasReached(from, status) ? 'done' : 'upcoming',
      }))}
    />
  )
}

const hasReached = (status: CareTrackingStatus, current: CareTrackingStatus): boolean =>
  careTrackingStatuses.indexOf(current) >= careTrackingStatuses.indexOf(status)

function Certificate({ cycle: { prescribedBy, approvedBy } }: { readonly cycle: CareSubscriptionHistoryData }) {
  const { t } = useTranslation()
  return (
    <View style={styles.certificate}>
      <ValueRow label={t('careSubscriptionHistoryPage.prescribedBy')} value={breakOnlyAtSpaces(prescribedBy ?? '-')} />
      <ValueRow label={t('careSubscriptionHistoryPage.reviewedBy')} value={breakOnlyAtSpaces(approvedBy ?? '-')} />
    </View>
  )
}

/** Shows a shipping address. If `text` has two lines, the first line contains the recipient. */
function Address({ text }: { readonly text: string }) {
  const { t } = useTranslation()
  const [first = '', second] = text.split('\n')
  return (
    <View>
      <ValueRow
        label={t('careSubscriptionHistoryPage.shippingAddress')}
        value={second === undefined ? '' : breakOnlyAtSpaces(first)}
      />
      <Text kind="subheadline" color="textSoft">
        {second ?? first}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: space.s,
  },
  // The vertical padding leaves space for the shadow of the first card.
  content: { gap: space.m, paddingHorizontal: space.m, paddingVertical: space.s },
  certificate: { gap: space.xs },
  carrier: { flexShrink: 1 },
})
