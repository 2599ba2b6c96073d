import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { languageCodeOf } from '../../../core/language'
import { AppConfig, build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { launchUrl } from '../../../state/launch_url'
import { storePage } from '../../../state/store_page'
import { Button } from '../../../ui/button'
import { openFeed } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { Logo } from '../../../ui/pictures/logo'
import { currentLanguage } from '../../../ui/texts'
import { sessionHeaders } from '../../../ui/web_page/web_page_request'
import { WebPageView } from '../../../ui/web_page/web_page_view'

/** Shows the company's web page about Care to users without a subscription. */
export function CareLandingPage() {
  const { t } = useTranslation()
  const [url] = useState(() => `${build().BASE_API_URL}care/landing?lang=${languageCodeOf(currentLanguage())}`)
  // The web page must not get the token of a guest.
  const [headers] = useState(() => ({ ...sessionHeaders(), 'x-access-token': userRepository.token ?? '' }))
  return (
    <Page
      title={<Logo app="care" />}
      // The back button opens the feed, because the Care tab would redirect back to this page.
      home={openFeed}
      bottom={<Button label={t('careLandingPage.joinNow')} kind="accent" onPress={joinNow} testID="join_now" />}
    >
      <WebPageView url={url} language={null} headers={headers} interceptNavigation={isBlocked} canZoom={false} />
    </Page>
  )
}

function joinNow(): void {
  if (AppConfig.isCare) return void push('/care-select-package')
  void launchUrl(storePage('care'))
}

/** True for links that do not open a web page, such as `mailto:` links. */
const isBlocked = (target: string): boolean => !/^https?:/i.test(target)
