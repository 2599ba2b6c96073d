import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { dateText } from '../../../ui/formats'
import { openFeed } from '../../../ui/navigation/go_home'
import { setResult } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { column, space } from '../../../ui/theme'
import { type Feed, getCaption, getContent, getImageUrl, getName } from '../feed'
import { type PicturePosition, PictureTransition } from '../picture_transition'
import { ImageWidget, YoutubePlayerWidget } from '../post_media'
import { useRevertedLikeNotice } from '../use_reverted_like_notice'
import { FeedContentWidget } from './feed_content_widget'
import { FeedItemBloc, FeedItemFetched, type OpenedPost } from './feed_item_bloc'
import { ReaderActions } from './reader_actions'

interface FeedItemProps extends OpenedPost {
  readonly notificationId?: number | null
  readonly picturePosition?: PicturePosition | null
}

export function FeedItemPage({ notificationId, picturePosition, ...opened }: FeedItemProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const bloc = useBloc(() => new FeedItemBloc(opened))
  useEffect(() => bloc.add(new FeedItemFetched({ notificationId })), [bloc, notificationId])
  const feed = useBlocState(bloc, (state) => state.feed)
  const status = useBlocState(bloc, (state) => state.pageStatus)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  useRevertedLikeNotice()
  useBlocListener(bloc, (before, now) => {
    const hasFailed = before.status !== now.status && now.status === 'submissionFailure'
    // The survey page shows its own errors.
    if (hasFailed && now.feed?.type !== 'survey') showNotice(failureMessage(now.errorMessage))
  })
  // Pass changes, such as likes, back to the feed.
  useEffect(() => {
    if (feed) setResult('/feed', feed)
  }, [feed])

  return (
    <Page
      home={openFeed}
      title={t('newsfeedPage.title')}
      bottom={feed && <ReaderActions feed={feed} bloc={bloc} />}
      testID="newsfeedItemPage"
    >
      <ScrollView tabIndex={0} contentContainerStyle={styles.content}>
        {feed && <Head feed={feed} picturePosition={picturePosition} />}
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          onReload={() => bloc.add(new FeedItemFetched())}
          data={feed}
        >
          {(post) => <FeedContentWidget body={getContent(post, language)} />}
        </LoadedContent>
      </ScrollView>
    </Page>
  )
}

interface HeadProps extends Pick<FeedItemProps, 'picturePosition'> {
  readonly feed: Feed
}

function Head({ feed, picturePosition }: HeadProps) {
  const language = useLanguage()
  const caption = getCaption(feed, language)
  return (
    <>
      <YoutubePlayerWidget feed={feed} />
      <PictureTransition from={picturePosition}>
        <ImageWidget url={getImageUrl(feed, language)} />
      </PictureTransition>
      <View style={styles.head}>
        {caption !== '' && (
          <Text kind="caption_bold" color="primary">
            {caption}
          </Text>
        )}
        <Text kind="title_1" isHeader testID="newsfeedItemPage_name">
          {getName(feed, language)}
        </Text>
        {feed.publishedDate && (
          <Text kind="footnote" color="textSoft">
            {dateText(feed.publishedDate, 'dd MMMM yyyy HH:mm')}
          </Text>
        )}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  content: { ...column, flexGrow: 1, paddingBottom: space.l },
  head: { padding: space.m, gap: space.xs },
})
