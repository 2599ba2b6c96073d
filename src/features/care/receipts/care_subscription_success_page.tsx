import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { fullNameOf } from '../../../core/text_format'
import { Divider } from '../../../ui/divider'
import { bahtText, dateText, periodInFull } from '../../../ui/formats'
import { goHome } from '../../../ui/navigation/go_home'
import type { Routes } from '../../../ui/navigation/navigation'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { ReceiptPage } from '../../../ui/receipt'
import { Text } from '../../../ui/text'
import { ValueRow } from '../../../ui/value_row'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { BillingPeriod } from '../billing_period'
import { lastCardDigits } from '../subscription/own_subscription'
import { BackToCare } from './back_to_care'

export function CareSubscriptionSuccessPage({
  currentBilling: bill,
  careMember,
  packages = [],
}: Routes['/care-subscription-success']) {
  const { t } = useTranslation()
  const { paymentType, cycleNo, startBillingDate: start, endBillingDate: end, addOn } = bill
  const { firstName, lastName } = careMember.memberProfile ?? {}
  // Null for QR payments and vouchers.
  const card = paymentType === 'creditCard' ? lastCardDigits(careMember) : null
  const discount = bill.totalDiscount ?? bill.discountCoupon ?? 0
  const total = bill.totalAmount ?? 0
  // A plan that starts with the next bill is not paid yet.
  const isPaidLater = bill.billingStatus === 'PENDING' && start !== null
  const time = isPaidLater
    ? t('careSubscriptionPage.payment.nextBillingWillBePaid', { nextBillingDate: dateText(start, 'dd MMMM yyyy') })
    : bill.createdAt && dateText(bill.createdAt, 'dd MMM yyyy, HH:mm')
  const pricePerCycle = packages
    .find(({ name }) => name === bill.packageName)
    ?.cycle.find(({ cycle }) => cycle === cycleNo)?.detail?.pricePerCycle
  const perCycle = pricePerCycle ? ` (${pricePerCycle} x ${cycleNo})` : ''
  return (
    <ReceiptPage
      amount={bahtText(total)}
      title={t('careSubscriptionSuccessPage.title')}
      time={time ?? undefined}
      buttons={<BackToCare />}
      home={goHome}
    >
      <ValueRow
        label={t('careSubscriptionSuccessPage.referenceId')}
        value={bill.referenceId ?? `${bill.billingId ?? ''}`}
      />
      {card && (
        <ValueRow
          label={t(
            isPaidLater ? 'careSubscriptionPage.payment.paymentMethod' : 'careSubscriptionSuccessPage.paymentMethod',
          )}
          value={`${t('careSubscriptionSuccessPage.creditCard')}  *${card}`}
        />
      )}
      {start && end && (
        <ValueRow label={t('careSubscriptionSuccessPage.servicePeriod')} value={periodInFull(start, end)} />
      )}
      <ValueRow
        label={t('careSubscriptionSuccessPage.subscriber')}
        value={breakOnlyAtSpaces(fullNameOf(firstName, lastName))}
      />
      <ValueRow
        label={t('careSubscriptionSuccessPage.packageName')}
        value={<CarePackageTitle carePackage={bill.packageName} />}
      />
      <View>
        {cycleNo !== null && (
          <ValueRow
            label={t('careSubscriptionSuccessPage.subscriptionPlan')}
            value={t('unit.bigMonth', { count: cycleNo })}
          />
        )}
        <BillingPeriod bill={bill} />
      </View>
      <Divider />
      <ValueRow
        label={t('careSubscriptionSuccessPage.specialPrice') + perCycle}
        value={bahtText(bill.basePrice ?? 0)}
      />
      {addOn && <ValueRow label={addOn.title ?? ''} value={signed(addOn.price ?? 0)} />}
      <ValueRow
        label={t('careSubscriptionSuccessPage.discount')}
        color="accent"
        value={signed(discount > 0 ? -discount : 0)}
      />
      <ValueRow label={t('careSubscriptionSuccessPage.totalPrice')} isTotal value={bahtText(total)} />
      {card && <Divider />}
      {card && cycleNo !== null && (
        <View>
          <Text kind="subheadline">{t('careSubscriptionSuccessPage.subscriptionDetail.title')}</Text>
          <Text kind="footnote" color="textSoft">
            {`${t('careSubscriptionSuccessPage.subscriptionDetail.description')} (${t('unit.month', { count: cycleNo })})`}
          </Text>
        </View>
      )}
    </ReceiptPage>
  )
}

/** Puts the minus sign before the currency: "-฿ 500". */
const signed = (price: number): string => (price < 0 ? `-${bahtText(-price)}` : bahtText(price))
