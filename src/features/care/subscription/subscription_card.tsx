import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../../ui/button'
import { dateInFull } from '../../../ui/formats'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { billingLabelOf } from '../home/membership'
import { priceForMonths, showRenewalOffer } from '../sheets/renewal_offer'
import { getSubscriptionPeriod } from '../subscription_period'
import { showCancelSubscriptionModal } from './confirmations'
import type { NextMonths, OwnSubscription } from './own_subscription'

interface SubscriptionCardProps {
  readonly subscription: OwnSubscription
  readonly nextMonths: NextMonths
  readonly onCancel: () => void
  readonly onRenew: () => void
}

export function SubscriptionCard(props: SubscriptionCardProps) {
  const { t } = useTranslation()
  const { packageName, startBillingCycle } = props.subscription.careMember
  return (
    <View style={styles.card} testID="subscription_plan">
      <View style={styles.heading}>
        <Text kind="headline" isHeader style={styles.title}>
          {t('carePage.body.subscriptionTitle.active')}
        </Text>
        {startBillingCycle && <CarePackageLabel carePackage={packageName} />}
      </View>
      <Plan {...props} />
      <Action {...props} />
    </View>
  )
}

function Plan({ subscription }: SubscriptionCardProps) {
  const { t } = useTranslation()
  const { careMember, currentBilling: bill } = subscription
  const { isSubscriptionActive, endBillingCycle: end } = careMember
  if (isSubscriptionActive === false && !bill) {
    return (
      <View style={styles.plan}>
        <ValueRow label={t('careSubscriptionPage.yourPlan')} value={t('careSubscriptionPage.noSubscription')} />
      </View>
    )
  }
  const { label, isExpired } = billingLabelOf(careMember)
  const lastDay = end ? dateInFull(end) : '-'
  const price = bill ? priceForMonths({ cycle: bill.cycleNo, totalAmount: bill.totalAmount ?? 0 }) : null
  return (
    <View style={styles.plan}>
      <ValueRow
        label={t('careSubscriptionPage.yourPlan')}
        value={
          <Text kind="subheadline" color="primary" style={styles.value}>
            {getSubscriptionPeriod(bill?.cycleNo ?? null) || '-'}
          </Text>
        }
      />
      <ValueRow
        label={t('careSubscriptionPage.packagePrice')}
        value={price ?? `0 ${t('careSubscriptionPage.currency')}`}
      />
      <ValueRow
        label={t(`careSubscriptionPage.${label}`)}
        value={
          <Text kind="subheadline" color={isExpired ? 'danger' : 'text'} style={styles.value}>
            {isExpired ? t('careSubscriptionPage.expired') : lastDay}
          </Text>
        }
      />
    </View>
  )
}

function Action({ subscription, nextMonths, onCancel, onRenew }: SubscriptionCardProps) {
  const { t } = useTranslation()
  const { isConsultComplete, paymentStatus, isRecurring, endBillingCycle } = subscription.careMember
  const isExpired = isConsultComplete !== null && paymentStatus === 'EXPIRED'
  if (isConsultComplete && !isExpired) {
    const cancel = async () => {
      if (await showCancelSubscriptionModal()) onCancel()
    }
    return (
      <Button
        label={t('careSettingPage.cancelSubscriptionButton')}
        kind="danger"
        onPress={() => void cancel()}
        testID="cancel_subscription"
      />
    )
  }
  if (isRecurring !== false && !(isExpired && isRecurring)) return null
  const offer = (textButton: string) =>
    showRenewalOffer({
      ...nextMonths,
      nextBillingDate: endBillingCycle,
      isRecurring,
      textButton,
      onPressed: (close) => {
        close()
        onRenew()
      },
    })
  return (
    <Button
      label={t(`careSubscriptionPage.${isRecurring ? 'renew' : 'subscribeNow'}`)}
      kind="accent"
      onPress={() => void offer(t(`careSubscriptionPage.${isRecurring ? 'renewNow' : 'subscribeNow'}`))}
      testID="renew_subscription"
    />
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: 12 },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  title: { flexShrink: 1 },
  plan: { gap: 12, padding: space.m, borderRadius: radius.m, backgroundColor: colors.field },
  value: { flexShrink: 1, textAlign: 'right' },
})
