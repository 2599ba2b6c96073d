import { memo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { formatDate } from '../../core/date_format'
import { dateTimeFormat } from '../../ui/formats'
import { push } from '../../ui/navigation/navigation'
import type { VideoHandle } from '../../ui/pictures/video_player'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colors, column, radius, space } from '../../ui/theme'
import { type Feed, getCaption, getImageUrl, getName, getShortDescription } from './feed'
import { type FeedBloc, FeedLiked, UpdateFeed, UpdateTotalComments } from './feed_bloc'
import { BottomActionsWidget, FeedActionButtonWidget, FeedNavigationButtonWidget } from './post_actions'
import { ImageWidget, YoutubePlayerWidget } from './post_media'

interface FeedCardProps {
  readonly feed: Feed
  readonly index: number
  readonly bloc: FeedBloc
}

/** A post in the list. A tap anywhere on it opens it. */
export const FeedCardWidget = memo(function FeedCardWidget({ feed, index, bloc }: FeedCardProps) {
  const language = useLanguage()
  const video = useRef<VideoHandle>(null)
  const id = String(feed.id)

  async function open(): Promise<void> {
    video.current?.pause()
    const changed = await push('/feed', { id, feed })
    if (changed) bloc.add(new UpdateFeed({ feed: changed }))
  }

  async function openComments(): Promise<void> {
    const totalComments = await push('/feed-comment', { id })
    if (totalComments !== undefined) bloc.add(new UpdateTotalComments({ id: feed.id, totalComments }))
  }

  const caption = getCaption(feed, language)
  const teaser = getShortDescription(feed, language)
  const testID = `newsfeedPage_feedItem_${index}`
  return (
    // The name of the post is what a screen reader taps.
    <Tappable accessible={false} focusable={false} onPress={() => void open()} style={styles.card} testID={testID}>
      {feed.publishedDate && (
        <Text kind="caption" color="textSoft">
          {dateTimeFormat(feed.publishedDate, { dateWithTime: true })}
        </Text>
      )}
      <ImageWidget url={getImageUrl(feed, language)} borderRadius={radius.m} />
      <YoutubePlayerWidget ref={video} feed={feed} borderRadius={radius.m} />
      <View>
        {caption !== '' && (
          <Text kind="caption_bold" color="primary">
            {caption}
          </Text>
        )}
        <Text kind="title_3" onPress={() => void open()}>
          {getName(feed, language)}
        </Text>
        {teaser !== '' && (
          <Text kind="subheadline" color="textSoft" style={styles.teaser}>
            {teaser}
          </Text>
        )}
      </View>
      <Invitation feed={feed} onPress={() => void open()} />
      <BottomActionsWidget
        feed={feed}
        onLike={() => bloc.add(new FeedLiked({ id: feed.id }))}
        onComment={() => void openComments()}
        testID={testID}
      />
    </Tappable>
  )
})

/** What the post asks for, or where it leads. */
function Invitation({ feed, onPress }: { readonly feed: Feed; readonly onPress: () => void }) {
  const { t } = useTranslation()
  const language = useLanguage()
  const { type, isAchieved, challengeDoneAt, isAnswered, navigationButton } = feed
  if (type === 'challenge') {
    const isDated = isAchieved && challengeDoneAt !== null
    const label = isDated
      ? t('newsfeedPage.doneOn', { date: formatDate(challengeDoneAt, 'dd MMM yyyy HH:mm', language) })
      : t('newsfeedPage.takeChallenge')
    return <FeedActionButtonWidget label={label} isDone={isAchieved} onPress={onPress} />
  }
  if (type === 'survey') {
    const label = t(isAnswered ? 'newsfeedPage.answersSubmitted' : 'newsfeedPage.startSurvey')
    return <FeedActionButtonWidget label={label} isDone={isAnswered} onPress={onPress} />
  }
  return navigationButton && <FeedNavigationButtonWidget button={navigationButton} />
}

const styles = StyleSheet.create({
  card: {
    ...column,
    gap: space.s,
    paddingHorizontal: space.m,
    paddingTop: 20,
    paddingBottom: space.s,
    borderBottomWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  teaser: { marginTop: 2 },
})
