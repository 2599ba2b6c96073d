import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useSession } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { goHome } from '../../ui/navigation/go_home'
import { MessagePage } from '../../ui/pages/message_page'
import { Text } from '../../ui/text'

interface OtherAccountPageProps {
  readonly picture: ReactNode
  readonly title: string
  readonly account: string
  readonly onSwitch: () => void
}

/** Asks the user whether to switch to `account`, because the opened link is for this account. */
export function OtherAccountPage({ picture, title, account, onSwitch }: OtherAccountPageProps) {
  const { t } = useTranslation()
  const current = useSession((user) => user.username)
  return (
    <MessagePage
      picture={picture}
      title={title}
      buttons={
        <>
          <Button label={t('link.switch')} onPress={onSwitch} />
          <Button label={t('link.stay')} kind="secondary" onPress={goHome} />
        </>
      }
    >
      <Text centered>{t('link.otherAccountDescription', { account, current })}</Text>
    </MessagePage>
  )
}
