import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Divider } from '../../../ui/divider'
import { goHome } from '../../../ui/navigation/go_home'
import type { Routes } from '../../../ui/navigation/navigation'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { CarePackageRedeemStatus, useVoucherPeriod } from '../../../ui/packages/care_package_redeem_status'
import { ReceiptPage } from '../../../ui/receipt'
import { Text } from '../../../ui/text'
import { ValueRow } from '../../../ui/value_row'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { getSubscriptionPeriod } from '../subscription_period'
import { BackToCare } from './back_to_care'

export function CareSubscriptionRedeemCodeSuccessPage({
  subscriber,
  carePackge: carePackage,
  cycle,
  activationDetail,
  packageDetail,
}: Routes['/care-subscription-redeem-code-success']) {
  const { t } = useTranslation()
  const period = useVoucherPeriod(cycle, packageDetail)
  return (
    <ReceiptPage title={t('careSubscriptionSuccessPage.title')} buttons={<BackToCare />} home={goHome}>
      <CarePackageRedeemStatus carePackage={carePackage} cycle={cycle} isWhiteCard packageDetail={packageDetail} />
      <Divider />
      <ValueRow
        label={t('careSubscriptionSuccessPage.subscriber')}
        value={subscriber && breakOnlyAtSpaces(subscriber)}
      />
      {activationDetail.salesChannel && (
        <ValueRow label={t('careSubscriptionSuccessPage.paymentMethod')} value={activationDetail.salesChannel} />
      )}
      <ValueRow
        label={t('careSubscriptionSuccessPage.packageName')}
        value={<CarePackageTitle carePackage={carePackage} />}
      />
      <View>
        <ValueRow label={t('careSubscriptionSuccessPage.subscriptionPlan')} value={getSubscriptionPeriod(cycle)} />
        <Text kind="footnote" color="textSoft" style={styles.period}>
          {period}
        </Text>
      </View>
    </ReceiptPage>
  )
}

const styles = StyleSheet.create({ period: { textAlign: 'right' } })
