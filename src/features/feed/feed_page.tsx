import { useCallback, useContext } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { AppConfig } from '../../session/build_settings'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import { useBlocState, useSession } from '../../ui/bloc_hooks'
import { TabBannerContext, useTabController } from '../../ui/dashboard_context'
import { push } from '../../ui/navigation/navigation'
import { ChangeLanguageActionWidget, NotificationActionWidget } from '../../ui/pages/app_bar_actions'
import { EmptyContent } from '../../ui/pages/empty_content'
import { Page } from '../../ui/pages/page'
import { PagedListView } from '../../ui/pages/paged_list_view'
import { TabActions } from '../../ui/pages/tab_actions'
import { AppLogoWidget } from '../../ui/pictures/logo'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colors, column, space, touchTarget } from '../../ui/theme'
import type { Feed } from './feed'
import { type FeedBloc, FeedFetched, FeedLoadMore, feedController } from './feed_bloc'
import { FeedCardWidget } from './feed_card'
import { ProfileWidget } from './profile_widget'
import { useRevertedLikeNotice } from './use_reverted_like_notice'

export function FeedPage() {
  const { t } = useTranslation()
  const bloc = useTabController(feedController)
  useRevertedLikeNotice()
  const renderCard = useCallback(
    (feed: Feed, index: number) => <FeedCardWidget feed={feed} index={index} bloc={bloc} />,
    [bloc],
  )
  return (
    <Page start={<AppLogoWidget />} actions={AppConfig.isDNA ? <TabActions /> : <CareActions />}>
      <PagedListView
        bloc={bloc}
        onReload={() => bloc.add(new FeedFetched())}
        onLoadMore={() => bloc.add(new FeedLoadMore())}
        renderItem={renderCard}
        top={<Top bloc={bloc} />}
        whenEmpty={<FeedEmptyWidget />}
        ending={t('newsfeedPage.endingScroll')}
        testID="newsfeedPage_list"
      />
    </Page>
  )
}

function CareActions() {
  return (
    <View style={styles.actions}>
      <NotificationActionWidget summaryBloc={notificationSummaryBloc()} />
      <ChangeLanguageActionWidget />
    </View>
  )
}

function Top({ bloc }: { readonly bloc: FeedBloc }) {
  const { t } = useTranslation()
  const isQuizOpen = useBlocState(bloc, ({ isQuizDone, items }) => isQuizDone === false && items.length > 0)
  const hasCare = useSession((user) => user.careMemberId !== null)
  const announcement = useContext(TabBannerContext)
  return (
    <>
      {announcement && <View style={styles.announcement}>{announcement}</View>}
      <ProfileWidget />
      {isQuizOpen && !hasCare && (
        <Tappable
          role="button"
          onPress={() => void push('/care/quiz-start', { from: 'feed-page' })}
          style={styles.quiz}
        >
          <Text kind="button" color="onPrimary" centered>
            {t('newsfeedPage.takeQuiz')}
          </Text>
        </Tappable>
      )}
    </>
  )
}

function FeedEmptyWidget() {
  const { t } = useTranslation()
  const gender = useSession((user) => user.gender)
  return (
    <EmptyContent
      picture={<Image source={pictures.get(gender ?? 'female') ?? defaultPicture} style={styles.picture} />}
      title={t('newsfeedPage.emptyHeader')}
      text={t('newsfeedPage.emptyDescription')}
    />
  )
}

const pictures = new Map([
  ['male', require('../../../assets/images/register-male.png')],
  ['female', require('../../../assets/images/register-female.png')],
])
const defaultPicture = require('../../../assets/images/register-other.png')

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  announcement: { ...column, paddingHorizontal: space.m, paddingBottom: space.s },
  quiz: { minHeight: touchTarget, justifyContent: 'center', backgroundColor: colors.accent },
  picture: { width: 240, height: 200 },
})
