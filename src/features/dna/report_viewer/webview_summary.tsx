import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { userRepository } from '../../../session/user_repository'
import { useSession } from '../../../ui/bloc_hooks'
import { IconButton } from '../../../ui/icon_button'
import { useHasPageBelow, usePageBack } from '../../../ui/navigation/back_press'
import { goHome } from '../../../ui/navigation/go_home'
import { goPremium } from '../../../ui/navigation/go_premium'
import { useLinkOpenedAgain } from '../../../ui/navigation/link_opened_again'
import { pop, push } from '../../../ui/navigation/navigation'
import { UnlockYourDNAButtonWidget } from '../../../ui/pages/app_bar_actions'
import { Page } from '../../../ui/pages/page'
import { sessionHeaders, withLanguage } from '../../../ui/web_page/web_page_request'
import { type WebPageHandle, WebPageView } from '../../../ui/web_page/web_page_view'
import type { WebviewSummaryProperties } from '../routes'
import { PageHistory } from './page_history'

/** The back button goes back within the web page before it closes the screen. */
export function WebviewSummary(properties: WebviewSummaryProperties) {
  const { url, title, productKey, isSampleReport = false, isMarketplaceEnabled = false, isShowButtonX } = properties
  const { t } = useTranslation()
  const [headers] = useState(sessionHeaders)
  const [history] = useState(() => new PageHistory(withLanguage(url, userRepository.locale)))
  const web = useRef<WebPageHandle>(null)
  const leave = useHasPageBelow() ? pop : goHome

  function goBack(): void {
    const target = history.back()
    if (target === null) leave()
    else web.current?.load(target)
  }
  usePageBack(() => {
    goBack()
    return true
  })
  useLinkOpenedAgain(() => web.current?.load(url))

  const offersPremium = useSession((user) => !user.isPremium && (user.canUpgradePackage || user.kitId === null))
  return (
    <Page
      title={title ?? ''}
      onBack={goBack}
      actions={isShowButtonX && <IconButton icon="close" label={t('dialog.closeButton')} onPress={leave} />}
      bottom={
        isSampleReport &&
        offersPremium && (
          <UnlockYourDNAButtonWidget
            source={productKey ?? 'webview'}
            onPressed={() => openPremiumOffer({ isMarketplaceEnabled })}
          />
        )
      }
    >
      <WebPageView
        ref={web}
        url={url}
        headers={headers}
        canOpenOtherApps={false}
        hidesErrorPages
        onLoadStart={(page) => history.add(page)}
      />
    </Page>
  )
}

function openPremiumOffer(shop: Parameters<typeof goPremium>[0]): void {
  const { isGuest, kitId } = userRepository
  if (!isGuest && kitId !== null) void push('/upgrade-package')
  else goPremium(shop)
}
