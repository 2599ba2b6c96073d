import { useTranslation } from 'react-i18next'
import { inDeviceTime } from '../../../core/server_date'
import { Button } from '../../../ui/button'
import { Divider } from '../../../ui/divider'
import { gregorianDate, priceText } from '../../../ui/formats'
import { Markdown } from '../../../ui/markdown'
import { usePageBack } from '../../../ui/navigation/back_press'
import type { Routes } from '../../../ui/navigation/navigation'
import { ReceiptPage } from '../../../ui/receipt'
import { ValueRow } from '../../../ui/value_row'
import { backToCamera } from '../scan_navigation'

export function VelmorScanPaymentCompletePage({
  velmorScanBuyPackage: { paymentOrder },
  package: bought,
}: Routes['/velmor-scan-payment-complete-page']) {
  const { t } = useTranslation()
  // Block the back button, because it would return to the completed payment.
  usePageBack(() => true)
  const { amount = null, createdAt, orderHash, lastDigits } = paymentOrder ?? {}
  return (
    <ReceiptPage
      hasAnimation
      amount={amount === null ? undefined : priceText(amount, 'THB')}
      title={t('marketplacePaymentCompletePage.paymentIsCompleted')}
      time={createdAt ? gregorianDate(inDeviceTime(createdAt), 'dd MMM yyyy - HH:mm') : undefined}
      buttons={
        <Button
          kind="outlined"
          label={t('velmorScan.backToScan')}
          onPress={backToCamera}
          testID="scan_back_to_camera"
        />
      }
    >
      {orderHash && <ValueRow label={t('marketplacePaymentCompletePage.orderNumber')} value={`#${orderHash}`} />}
      {lastDigits && (
        <ValueRow label={t('paymentMethodPage.title')} value={t('velmorScan.cardEndingIn', { digits: lastDigits })} />
      )}
      <Divider />
      <Markdown
        text={t('velmorScan.paymentSuccessfulDescription', { package: bought.packageDetail?.description ?? '' })}
        centered
      />
    </ReceiptPage>
  )
}
