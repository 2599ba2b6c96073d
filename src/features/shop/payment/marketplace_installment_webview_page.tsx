import i18next from 'i18next'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { AppConfig } from '../../../session/build_settings'
import { showNotice } from '../../../ui/dialogs/notice'
import { openShop } from '../../../ui/navigation/go_home'
import { type Routes, replaceAllAboveHome } from '../../../ui/navigation/navigation'
import { PaymentWebPage } from '../../../ui/web_page/payment_web_page'

/** Shows the bank's web page, on which the customer confirms the payment. */
export function MarketplaceInstallmentWebviewPage({
  orderHash,
  authorizeUri,
  method,
}: Routes['/marketplace-installment-webview']) {
  const { t } = useTranslation()
  const hasLeftBank = useRef(false)

  function watch(url: string): void {
    if (hasLeftBank.current || !isReturnAddress(url, orderHash)) return
    hasLeftBank.current = true
    replaceAllAboveHome('/marketplace-payment-processing', { orderHash })
  }

  return (
    <PaymentWebPage
      title={t(method === 'INSTALLMENT' ? 'paymentMethodPage.installment' : 'paymentMethodPage.creditCard')}
      url={isSafe(authorizeUri) ? authorizeUri : ''}
      canNavigateFreely
      leaveQuestion={t('marketplaceCheckoutPage.backConfirmTitle')}
      goHome={leaveUnconfirmed}
      onVisit={watch}
    />
  )
}

/** True for the URL that the bank opens at the end, even if the payment has failed. */
function isReturnAddress(url: string, orderHash: string): boolean {
  const path = URL.canParse(url) ? new URL(url).pathname : ''
  return ['installment', 'credit-card'].some((method) =>
    path.includes(`/marketplace/payment/${method}/${orderHash}/completed`),
  )
}

const isSafe = (url: string): boolean => url.startsWith('https:') || AppConfig.isStaging

/** Opens the shop, and tells the customer that the bank has not confirmed the payment yet. */
function leaveUnconfirmed(): void {
  openShop()
  showNotice(i18next.t('paymentMethodPage.notConfirmed'))
}
