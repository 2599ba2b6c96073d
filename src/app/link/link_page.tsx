import { useIsFocused } from '@react-navigation/native'
import { useCallback, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { OtherAccountPage } from '../../features/account/other_account_page'
import { useBloc, useBlocState } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { failureMessage } from '../../ui/failure_message'
import { goHome } from '../../ui/navigation/go_home'
import { useLinkOpenedAgain } from '../../ui/navigation/link_opened_again'
import { type Routes, redirectAllTo, redirectTo } from '../../ui/navigation/navigation'
import { LoadingView } from '../../ui/pages/load_states'
import { MessagePage } from '../../ui/pages/message_page'
import { Text } from '../../ui/text'
import { AccountSwitched, LinkBloc, LinkFetched } from './link_bloc'
import { LinkPicture } from './link_picture'

export function LinkPage({ path, queryParameters }: Routes['/link']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new LinkBloc())
  const { status, target, otherAccount, canRetry, errorMessage } = useBlocState(bloc, (state) => state)
  const fetchLink = useCallback(
    () => bloc.add(new LinkFetched({ path: path ?? '', queryParameters })),
    [bloc, path, queryParameters],
  )
  useEffect(fetchLink, [fetchLink])
  useLinkOpenedAgain(() => status === 'failure' && fetchLink())
  // `redirectTo` replaces the page in front. So wait until this page is in front.
  const isInFront = useIsFocused()
  useEffect(() => {
    if (!isInFront || status !== 'success' || !target) return
    // The other screens belong to the member who was signed in before.
    if (otherAccount) redirectAllTo(target)
    else redirectTo(target, { route: '/link', values: { path, queryParameters } })
  }, [isInFront, status, target, otherAccount, path, queryParameters])

  if (status === 'otherAccount') {
    return (
      <OtherAccountPage
        picture={<LinkPicture />}
        title={t('link.otherAccount')}
        account={otherAccount}
        onSwitch={() => bloc.add(new AccountSwitched())}
      />
    )
  }
  if (status === 'failure') {
    return (
      <MessagePage
        picture={<LinkPicture isBroken />}
        title={t('link.failed')}
        buttons={
          <>
            {canRetry && <Button label={t('app.tryAgain')} onPress={fetchLink} />}
            <Button label={t('link.home')} kind={canRetry ? 'secondary' : 'primary'} onPress={goHome} />
          </>
        }
      >
        <Text centered>{canRetry ? failureMessage(errorMessage) : errorMessage || t('link.failedDescription')}</Text>
      </MessagePage>
    )
  }
  return <LoadingView />
}
