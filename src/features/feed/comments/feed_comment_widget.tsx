import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useSession } from '../../../ui/bloc_hooks'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, fontSizes, radius, space, touchTarget } from '../../../ui/theme'
import { type FeedComment, type FeedCommentReply, timeSince } from './feed_comment'

interface CommentProps {
  readonly comment: FeedComment
  readonly index: number
  readonly onReply: () => void
  readonly onOpenReplies?: () => void
}

export function FeedCommentWidget({ comment, index, onReply, onOpenReplies }: CommentProps) {
  const { t } = useTranslation()
  const isGuest = useSession((user) => user.isGuest)
  const { replies } = comment
  return (
    <View style={styles.comment}>
      <CommentContent comment={comment} size={32} testID={`newsfeedCommentPage_commentList_${index}`}>
        <Text kind="footnote" color="textSoft">
          ·
        </Text>
        <Tappable role="button" disabled={isGuest} onPress={onReply} style={styles.replyButton}>
          <Text kind="footnote" color="textSoft" style={styles.bold}>
            {t('feedCommentPage.replyButton')}
          </Text>
        </Tappable>
      </CommentContent>
      {onOpenReplies && replies.length > 0 && (
        <Tappable
          role="button"
          aria-label={t('feedCommentPage.openReplies', { count: replies.length })}
          disabled={isGuest}
          onPress={onOpenReplies}
          style={styles.replies}
          testID={`newsfeedCommentPage_commentList_${index}_replies`}
        >
          {replies.map((reply) => (
            <FeedCommentReplyItemWidget key={reply.id} reply={reply} />
          ))}
        </Tappable>
      )}
    </View>
  )
}

function FeedCommentReplyItemWidget({ reply }: { readonly reply: FeedCommentReply }) {
  const { t } = useTranslation()
  const hasPicture = reply.commentImage !== null || Boolean(reply.imageFile)
  return (
    <View style={styles.line}>
      <Avatar of={reply} size={24} />
      <Text kind="footnote" lines={1} style={[styles.bold, styles.shortName]}>
        {reply.fullname ?? ''}
      </Text>
      <Text kind="footnote" color="textSoft" lines={1} style={styles.rest}>
        {hasPicture ? t('feedCommentPage.sentImage') : (reply.comment ?? '')}
      </Text>
    </View>
  )
}

interface ReplyProps {
  readonly reply: FeedCommentReply
  readonly onPress: () => void
}

export const FeedCommentReplyExpandWidget = ({ reply, onPress }: ReplyProps) => (
  // Screen readers don't need this button, because users can press the reply button above.
  <Tappable accessible={false} focusable={false} onPress={onPress} style={styles.expanded}>
    <CommentContent comment={reply} size={24} />
  </Tappable>
)

interface CommentContentProps {
  readonly comment: FeedCommentReply
  readonly size: number
  readonly testID?: string
  readonly children?: ReactNode
}

function CommentContent({ comment, size, testID, children }: CommentContentProps) {
  const { t } = useTranslation()
  const { fullname, comment: text, commentImage, imageFile, createdAt } = comment
  const { unit, number } = timeSince(createdAt)
  const picture = imageFile?.uri ?? commentImage
  return (
    <View style={styles.content}>
      <Avatar of={comment} size={size} />
      <View style={styles.column}>
        <View style={[styles.bubble, picture && styles.wide]}>
          <Text kind="subheadline" style={styles.bold} testID={testID && `${testID}_commenterName`}>
            {fullname ?? ''}
          </Text>
          {text ? (
            <Text kind="callout" testID={testID && `${testID}_commentText`}>
              {text}
            </Text>
          ) : null}
          {picture && (
            <View style={styles.picture}>
              <NetworkImage
                url={picture}
                width="100%"
                height="100%"
                borderRadius={radius.s}
                label={t('feedCommentPage.pictureFrom', { name: fullname ?? '' })}
              />
            </View>
          )}
        </View>
        <View style={styles.actions}>
          <Text kind="footnote" color="textSoft">
            {t(`feedCommentPage.ago.${unit}`, { number })}
          </Text>
          {children}
        </View>
      </View>
    </View>
  )
}

const Avatar = ({
  of: { shortname, profileImage },
  size,
}: {
  readonly of: FeedCommentReply
  readonly size: number
}) => (
  <ProfileImage
    shortName={shortname}
    imageUrl={profileImage}
    size={size}
    fontSize={size > 24 ? fontSizes.footnote : fontSizes.badge_2}
  />
)

const styles = StyleSheet.create({
  comment: { paddingHorizontal: space.m, paddingTop: space.s },
  content: { flexDirection: 'row', gap: space.s },
  column: { flex: 1, alignItems: 'flex-start' },
  bubble: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  wide: { alignSelf: 'stretch' },
  picture: { width: '100%', aspectRatio: 4 / 3, marginTop: space.xs, marginBottom: space.xs },
  actions: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingLeft: 12 },
  replyButton: { minHeight: touchTarget, justifyContent: 'center', paddingRight: space.s, marginVertical: -4 },
  bold: { fontWeight: '600' },
  replies: { minHeight: touchTarget, justifyContent: 'center', marginLeft: 40, paddingLeft: 12 },
  line: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 6 },
  shortName: { maxWidth: 120 },
  rest: { flex: 1 },
  expanded: { paddingLeft: 40 + space.m, paddingRight: space.m, paddingTop: space.xs },
})
