import { memo, type Ref, useCallback, useDeferredValue, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { formatDate } from '../../core/date_format'
import { dateText } from '../../ui/formats'
import { push } from '../../ui/navigation/navigation'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colors, column, radius, space } from '../../ui/theme'
import { type Feed, getCaption, getImageUrl, getName, getShortDescription } from './feed'
import { type FeedBloc, FeedLiked, UpdateFeed, UpdateTotalComments } from './feed_bloc'
import { positionInWindow } from './picture_transition'
import { BottomActionsWidget, FeedActionButtonWidget, FeedNavigationButtonWidget } from './post_actions'
import { ImageWidget, YoutubePlayerWidget } from './post_media'

interface FeedCardProps {
  readonly feed: Feed
  readonly index: number
  readonly bloc: FeedBloc
}

export function FeedCardWidget(properties: FeedCardProps) {
  const deferred = useDeferredValue(properties) // keeps scrolling smooth
  const isReusedForOtherPost = deferred.feed.id !== properties.feed.id
  return <Card {...(isReusedForOtherPost ? deferred : properties)} />
}

const Card = memo(function Card({ feed, index, bloc }: FeedCardProps) {
  const language = useLanguage()
  const picture = useRef<View>(null)
  const { id, publishedDate } = feed

  const open = useCallback(async () => {
    const currentFeed = bloc.state.items.find((post) => post.id === id)
    const picturePosition = await positionInWindow(picture.current)
    const changed = await push('/feed', { id: String(id), feed: currentFeed, picturePosition })
    if (changed) bloc.add(new UpdateFeed({ feed: changed }))
  }, [bloc, id])

  async function openComments(): Promise<void> {
    const totalComments = await push('/feed-comment', { id: String(id) })
    if (totalComments !== undefined) bloc.add(new UpdateTotalComments({ id, totalComments }))
  }

  const testID = `newsfeedPage_feedItem_${index}`
  return (
    // Screen readers don't need this button, because users can press the title inside.
    <Tappable accessible={false} focusable={false} onPress={() => void open()} style={styles.card} testID={testID}>
      <DatedPicture
        ref={picture}
        date={publishedDate && dateText(publishedDate, 'dd MMM yy HH:mm')}
        url={getImageUrl(feed, language)}
      />
      <YoutubePlayerWidget feed={feed} borderRadius={radius.m} positions={bloc.videoPositions} />
      <PostText
        caption={getCaption(feed, language)}
        name={getName(feed, language)}
        teaser={getShortDescription(feed, language)}
        onPress={open}
      />
      <CallToAction feed={feed} onPress={() => void open()} />
      <BottomActionsWidget
        feed={feed}
        onLike={() => bloc.add(new FeedLiked({ id }))}
        onComment={() => void openComments()}
        testID={testID}
      />
    </Tappable>
  )
})

interface PictureProps {
  readonly ref: Ref<View>
  readonly date: string | null
  readonly url: string
}

// Memoized, so that a like does not render the picture again.
const DatedPicture = memo(function DatedPicture({ ref, date, url }: PictureProps) {
  return (
    <>
      {date && (
        <Text kind="caption" color="textSoft">
          {date}
        </Text>
      )}
      <ImageWidget ref={ref} url={url} borderRadius={radius.m} />
    </>
  )
})

interface PostTextProps {
  readonly caption: string
  readonly name: string
  readonly teaser: string
  readonly onPress: () => Promise<void>
}

const PostText = memo(function PostText({ caption, name, teaser, onPress }: PostTextProps) {
  return (
    <View>
      {caption !== '' && (
        <Text kind="caption_bold" color="primary">
          {caption}
        </Text>
      )}
      <Text kind="title_3" onPress={() => void onPress()}>
        {name}
      </Text>
      {teaser !== '' && (
        <Text kind="subheadline" color="textSoft" style={styles.teaser}>
          {teaser}
        </Text>
      )}
    </View>
  )
})

function CallToAction({ feed, onPress }: { readonly feed: Feed; readonly onPress: () => void }) {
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
