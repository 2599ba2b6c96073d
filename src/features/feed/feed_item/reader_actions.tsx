import { useTranslation } from 'react-i18next'
import { formatDate } from '../../../core/date_format'
import { useBlocState } from '../../../ui/bloc_hooks'
import { push } from '../../../ui/navigation/navigation'
import { useLanguage } from '../../../ui/texts'
import type { Feed } from '../feed'
import { BottomActionsWidget, FeedActionButtonWidget, FeedNavigationButtonWidget } from '../post_actions'
import { FeedItemAchieved, type FeedItemBloc, FeedItemLiked, UpdateTotalComments } from './feed_item_bloc'

interface ReaderActionsProps {
  readonly feed: Feed
  readonly bloc: FeedItemBloc
}

export function ReaderActions({ feed, bloc }: ReaderActionsProps) {
  async function openComments(): Promise<void> {
    const totalComments = await push('/feed-comment', { id: String(feed.id) })
    if (totalComments !== undefined) bloc.add(new UpdateTotalComments({ totalComments }))
  }

  return (
    <>
      <BottomActionsWidget
        feed={feed}
        onLike={() => bloc.add(new FeedItemLiked())}
        onComment={() => void openComments()}
        testID="newsfeedItemPage"
      />
      {feed.navigationButton && <FeedNavigationButtonWidget button={feed.navigationButton} />}
      {feed.type === 'challenge' && <Challenge feed={feed} bloc={bloc} />}
      {feed.type === 'survey' && <Survey feed={feed} bloc={bloc} />}
    </>
  )
}

function Challenge({ feed, bloc }: ReaderActionsProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const isBusy = useBlocState(bloc, (state) => state.status === 'submissionInProgress')
  const { isAchieved, challengeDoneAt } = feed
  const label =
    isAchieved && challengeDoneAt
      ? t('newsfeedPage.doneOn', { date: formatDate(challengeDoneAt, 'dd MMM yyyy hh:mm aa', language) })
      : t('newsfeedPage.markAsDone')
  return (
    <FeedActionButtonWidget
      label={label}
      isDone={isAchieved}
      isBusy={isBusy}
      isDisabled={!bloc.canInteract}
      onPress={() => bloc.add(new FeedItemAchieved())}
      testID="newsfeedItemPage_achieveButton"
    />
  )
}

function Survey({ feed, bloc }: ReaderActionsProps) {
  const { t } = useTranslation()
  return (
    <FeedActionButtonWidget
      label={t(feed.isAnswered ? 'newsfeedPage.answersSubmitted' : 'newsfeedPage.startSurvey')}
      isDone={feed.isAnswered}
      isDisabled={!bloc.canInteract}
      onPress={() => void push('/feed-survey', { bloc })}
      testID="newsfeedItemPage_surveyButton"
    />
  )
}
