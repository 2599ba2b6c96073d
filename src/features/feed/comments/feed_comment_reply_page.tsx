import { FlashList, type FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, type TextInput } from 'react-native'
import { wait } from '../../../core/wait'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { AboveKeyboard } from '../../../ui/forms/above_keyboard'
import { Page } from '../../../ui/pages/page'
import { column, space } from '../../../ui/theme'
import { CommentBoxWidget } from './comment_box_widget'
import type { FeedCommentReply } from './feed_comment'
import type { FeedCommentBloc } from './feed_comment_bloc'
import { FeedCommentReplyExpandWidget, FeedCommentWidget } from './feed_comment_widget'

interface FeedCommentReplyPageProps {
  readonly bloc: FeedCommentBloc
  readonly commentId: number
}

export function FeedCommentReplyPage({ bloc, commentId }: FeedCommentReplyPageProps) {
  const { t } = useTranslation()
  const comments = useBlocState(bloc, (state) => state.comments)
  const index = comments.findIndex(({ id }) => id === commentId)
  const comment = comments[index]
  const input = useRef<TextInput>(null)
  const list = useRef<FlashListRef<FeedCommentReply>>(null)

  const focusInput = () => input.current?.focus()

  useEffect(() => {
    // The input can't get the focus before the page is visible.
    void wait(100).then(() => input.current?.focus())
  }, [])
  useBlocListener(bloc, (before, now) => {
    const isSent = before.sending && now.status === 'submissionSuccess'
    if (isSent) requestAnimationFrame(() => list.current?.scrollToEnd({ animated: true }))
  })

  return (
    <AboveKeyboard>
      <Page
        title={t('feedCommentPage.replyTitle')}
        bottom={<CommentBoxWidget bloc={bloc} boxId={commentId} input={input} />}
      >
        {comment && (
          <FlashList
            ref={list}
            data={comment.replies}
            keyExtractor={({ id }) => `${id}`}
            renderItem={({ item }) => <FeedCommentReplyExpandWidget reply={item} onPress={focusInput} />}
            ListHeaderComponent={<FeedCommentWidget comment={comment} index={index} onReply={focusInput} />}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={styles.list}
          />
        )}
      </Page>
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({
  list: { ...column, paddingVertical: space.s },
})
