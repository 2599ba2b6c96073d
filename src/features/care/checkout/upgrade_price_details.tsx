import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CarePackage } from '../../../session/care_package'
import { carePackageNameText } from '../../../session/care_package'
import { Divider } from '../../../ui/divider'
import { bahtText } from '../../../ui/formats'
import { GradientText } from '../../../ui/gradient'
import { getPackageTextColors } from '../../../ui/packages/package_styles'
import { StepperProgressBarWidget } from '../../../ui/stepper_progress_bar'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { deduction } from './price_details'
import type { CarePlan } from './subscription_steps'

interface UpgradePriceProps {
  readonly profile: Pick<CareMemberProfile, 'currentPackage' | 'cycleNo'>
  readonly plan: Pick<CarePlan, 'carePackage' | 'cycle' | 'price'>
  readonly quote: CareSubscriptionUpgradeData
}

export function UpgradePriceDetails({ profile, plan, quote }: UpgradePriceProps) {
  const { t } = useTranslation()
  const texts = 'careSubscriptionPage.payment.payUpgradeNow'
  const allCycle = quote.allCycle ?? 0
  const currentCycle = quote.currentCycle ?? 0
  const remaining = allCycle - currentCycle
  const months = (count: number) => ({ cycleRemain: t('unit.month', { count }) })
  const { discountLifetime, totalDiscount } = quote
  return (
    <View style={styles.rows}>
      {allCycle > 0 && <CycleRemaining allCycle={allCycle} currentCycle={currentCycle} />}
      <PackageLine title={t(`${texts}.currentPackage`)} carePackage={profile.currentPackage} cycle={profile.cycleNo} />
      <ValueRow label={t(`${texts}.paidCycle`, months(allCycle))} value={bahtText(quote.paidAmount ?? 0)} />
      <ValueRow label={t(`${texts}.completedCycles`, months(currentCycle))} value={deduction(quote.currentUsedPrice)} />
      <ValueRow label={t(`${texts}.remainingCycles`, months(remaining))} value={bahtText(quote.remainPaidPrice ?? 0)} />
      <Divider />
      <PackageLine title={t(`${texts}.newPackage`)} carePackage={plan.carePackage} cycle={plan.cycle} />
      <ValueRow label={t(`${texts}.toBePaid`, months(allCycle))} value={bahtText(plan.price ?? 0)} />
      <ValueRow
        label={t(`${texts}.toBeUpgradedCycle`, months(remaining))}
        value={bahtText(quote.newPackagePrice ?? 0)}
      />
      <ValueRow
        label={t(`${texts}.discountFromRemainingCycle`)}
        value={deduction(quote.remainPaidPrice)}
        color="accent"
      />
      {(discountLifetime ?? 0) > 0 && (
        <ValueRow label={t(`${texts}.discountFromReferralCode`)} value={deduction(discountLifetime)} color="accent" />
      )}
      {(totalDiscount ?? 0) > 0 && (
        <ValueRow label={t(`${texts}.discountFromCouponCode`)} value={deduction(totalDiscount)} color="accent" />
      )}
      <ValueRow
        label={t(`${texts}.totalPayment`)}
        value={<Text kind="title_3">{bahtText(quote.totalAmount ?? 0)}</Text>}
        isTotal
      />
    </View>
  )
}

interface PackageLineProps {
  readonly title: string
  readonly carePackage: CarePackage | null
  readonly cycle: number | null
}

function PackageLine({ title, carePackage, cycle }: PackageLineProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.package}>
      <Text kind="headline">{title}</Text>
      <GradientText kind="headline" gradient={getPackageTextColors(carePackage)}>
        {`(${carePackageNameText(carePackage)} ${t('unit.month', { count: cycle ?? 0 })})`}
      </GradientText>
    </View>
  )
}

function CycleRemaining({ allCycle, currentCycle }: { readonly allCycle: number; readonly currentCycle: number }) {
  const { t } = useTranslation()
  const cycleNumbers = Array.from({ length: allCycle }, (_, index) => index + 1)
  return (
    <View>
      <StepperProgressBarWidget height={12} allCycle={allCycle} currentCycle={currentCycle} />
      <View style={styles.labels}>
        {cycleNumbers.map((number) => (
          <Text key={number} kind="caption" color="accent" style={styles.label}>
            {allCycle <= MAX_CYCLES_WITH_LONG_LABELS ? t('unit.month', { count: number }) : number}
          </Text>
        ))}
      </View>
    </View>
  )
}

const MAX_CYCLES_WITH_LONG_LABELS = 3

const styles = StyleSheet.create({
  rows: { gap: space.s },
  package: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  labels: { flexDirection: 'row' },
  label: { flex: 1, textAlign: 'right' },
})
