import { FlashList, type FlashListRef } from '@shopify/flash-list'
import MessagesSquare from 'lucide-react-native/icons/messages-square'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, type TextInput, View } from 'react-native'
import { restorePhoto } from '../../../platform/photos'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { hideNotice, showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { AboveKeyboard } from '../../../ui/forms/above_keyboard'
import { openFeed } from '../../../ui/navigation/go_home'
import { push, setResult } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { colors, column, radius, space } from '../../../ui/theme'
import { CommentBoxWidget, photoPurposeOf } from './comment_box_widget'
import { countWithReplies, type FeedComment } from './feed_comment'
import { FeedCommentBloc, FeedCommentImageChanged, FeedCommentListFetched, ReplyFeedComment } from './feed_comment_bloc'
import { FeedCommentWidget } from './feed_comment_widget'

export function FeedCommentPage({ id }: { readonly id?: string | null }) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new FeedCommentBloc(id ?? ''))
  const status = useBlocState(bloc, (state) => state.pageStatus)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const comments = useBlocState(bloc, (state) => state.comments)
  const input = useRef<TextInput>(null)
  const list = useRef<FlashListRef<FeedComment>>(null)

  useEffect(() => {
    bloc.add(new FeedCommentListFetched())
    void restorePhoto(photoPurposeOf(bloc)).then(
      (imageFile) => imageFile && bloc.add(new FeedCommentImageChanged({ boxId: 'comments', imageFile })),
    )
  }, [bloc])
  useEffect(() => {
    if (status === 'success') setResult('/feed-comment', countWithReplies(comments))
  }, [status, comments])
  useBlocListener(bloc, (before, now) => {
    if (before.status !== now.status && now.status === 'submissionFailure') {
      showNotice(t('feedCommentPage.error'), failureMessage(now.errorMessage, ''))
    }
    if (!before.sending && now.sending) hideNotice()
    if (before.sending && now.status === 'submissionSuccess') scrollToComment(before.sending.parentCommentId)
  })

  /** If `commentId` is null, scrolls to the end of the list. */
  function scrollToComment(commentId: number | null): void {
    const index = comments.findIndex((comment) => comment.id === commentId)
    requestAnimationFrame(() => {
      if (index < 0) list.current?.scrollToEnd({ animated: true })
      else void list.current?.scrollToIndex({ index, viewPosition: 1, animated: true })
    })
  }

  function reply(commentId: number): void {
    bloc.add(new ReplyFeedComment({ commentId }))
    input.current?.focus()
  }

  async function openReplies(commentId: number): Promise<void> {
    const wantsToComment = await push('/feed-comment-replies', { bloc, commentId })
    if (wantsToComment) input.current?.focus()
  }

  return (
    <AboveKeyboard>
      <Page
        home={openFeed}
        title={t('feedCommentPage.title')}
        titleTestID="newsfeedCommentPage_title"
        bottom={status === 'success' && <CommentBoxWidget bloc={bloc} boxId="comments" input={input} />}
      >
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          onReload={() => bloc.add(new FeedCommentListFetched())}
        >
          {() => (
            <FlashList
              ref={list}
              data={comments}
              keyExtractor={(comment) => `${comment.id}`}
              renderItem={({ item, index }) => (
                <FeedCommentWidget
                  comment={item}
                  index={index}
                  onReply={() => reply(item.id)}
                  onOpenReplies={() => void openReplies(item.id)}
                />
              )}
              ListEmptyComponent={<FeedCommentEmptyWidget />}
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={styles.list}
            />
          )}
        </LoadedContent>
      </Page>
    </AboveKeyboard>
  )
}

function FeedCommentEmptyWidget() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={
        <View style={styles.sign}>
          <MessagesSquare size={40} color={colors.primary} aria-hidden />
        </View>
      }
      title={t('feedCommentPage.emptyHeader')}
      text={t('feedCommentPage.emptyDescription')}
    />
  )
}

const styles = StyleSheet.create({
  list: { ...column, paddingVertical: space.s },
  sign: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.s,
    borderRadius: radius.round,
    backgroundColor: colors.primarySoft,
  },
})
