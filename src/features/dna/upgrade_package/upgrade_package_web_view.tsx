import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { goHome } from '../../../ui/navigation/go_home'
import { currentLanguage } from '../../../ui/texts'
import { PaymentWebPage } from '../../../ui/web_page/payment_web_page'
import { withLanguage } from '../../../ui/web_page/web_page_request'

export function UpgradePackageWebView() {
  const { t } = useTranslation()
  const [start] = useState(firstPage)
  return (
    <PaymentWebPage
      {...start}
      title={t('upgradePackagePage.title')}
      leaveQuestion={t('upgradePackagePage.backConfirmTitle')}
      goHome={goHome}
    />
  )
}

function firstPage() {
  const { token, profileId, kitCode, isTracking } = userRepository
  const language = currentLanguage()
  return {
    paymentPath: '/api/payment/',
    url: withLanguage(`${build().BASE_URL}/api/payment/upgrade-package-now`, language),
    headers: {
      'x-access-token': token ?? '',
      'member-profile-id': String(profileId),
      'kit-code': kitCode ?? '',
      'tracking-enabled': String(isTracking),
      language,
    },
  }
}
