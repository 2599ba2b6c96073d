import ClipboardCheck from 'lucide-react-native/icons/clipboard-check'
import Eye from 'lucide-react-native/icons/eye'
import Heart from 'lucide-react-native/icons/heart'
import MessageCircle from 'lucide-react-native/icons/message-circle'
import Trophy from 'lucide-react-native/icons/trophy'
import type { ReactElement, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { NewsFeedNavigationButtonData } from '../../api/news/post'
import { compactNumber } from '../../core/number_format'
import { logError } from '../../telemetry/error_log'
import { useSession } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { Icon } from '../../ui/icon'
import { onNavigateTo } from '../../ui/navigation/server_navigation'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colorStyles, colors, radius, space, touchTarget } from '../../ui/theme'
import { type Feed, getButtonText } from './feed'

interface BottomActionsProps {
  readonly feed: Feed
  readonly onLike: () => void
  readonly onComment: () => void
  readonly testID: string
}

export function BottomActionsWidget({ feed, onLike, onComment, testID }: BottomActionsProps) {
  return (
    <View style={styles.row}>
      {feed.disableLikes ? <View style={styles.gap} /> : <LikeButtonWidget {...{ feed, onLike, testID }} />}
      {feed.type !== 'survey' &&
        (feed.disableComments ? <View style={styles.gap} /> : <CommentButtonWidget {...{ feed, onComment, testID }} />)}
      <Total feed={feed} />
    </View>
  )
}

function LikeButtonWidget({ feed, onLike, testID }: Omit<BottomActionsProps, 'onComment'>) {
  const { t } = useTranslation()
  const { isLiked, totalLikes } = feed
  const isGuest = useSession((user) => user.isGuest)
  const count = compactNumber(totalLikes)
  return (
    <Tappable
      role="button"
      aria-label={`${t(isLiked ? 'newsfeedPage.takeLikeBack' : 'newsfeedPage.like')}, ${count}`}
      disabled={isGuest}
      onPress={onLike}
      style={styles.action}
      testID={`${testID}_likeButton`}
    >
      <View testID={`${testID}_likeButton_${isLiked ? 'activeIcon' : 'inActiveIcon'}`}>
        {icons[isLiked ? 'liked' : 'like']}
      </View>
      <Text kind="footnote" color="textSoft" testID={`${testID}_totalLikes`}>
        {count}
      </Text>
    </Tappable>
  )
}

function CommentButtonWidget({ feed, onComment, testID }: Omit<BottomActionsProps, 'onLike'>) {
  const { t } = useTranslation()
  const count = compactNumber(feed.totalComments)
  return (
    <Tappable
      role="button"
      aria-label={`${t('newsfeedPage.comments')}, ${count}`}
      onPress={onComment}
      style={styles.action}
      testID={`${testID}_commentButton`}
    >
      {icons.comments}
      <Text kind="footnote" color="textSoft">
        {count}
      </Text>
    </Tappable>
  )
}

function Total({
  feed: { type, totalAchieves, totalAnswers, totalViews },
}: Pick<BottomActionsProps, 'feed'>): ReactElement {
  const { t } = useTranslation()
  const withIcon = (icon: ReactNode, text: string) => (
    <View style={styles.total}>
      {icon}
      <Text kind="footnote" color="textSoft">
        {text}
      </Text>
    </View>
  )
  switch (type) {
    case 'challenge':
      return withIcon(icons.achieved, t('newsfeedPage.achieved', { number: compactNumber(totalAchieves) }))
    case 'survey':
      return withIcon(icons.answered, t('newsfeedPage.answered', { number: compactNumber(totalAnswers) }))
    case 'text':
    case 'video':
    case 'image':
    case null:
      return withIcon(icons.read, t('newsfeedPage.readCount', { number: compactNumber(totalViews) }))
  }
}

const gray = { size: 22, color: colors.textSoft, 'aria-hidden': true }

/** Created only once, so that scrolling stays smooth. */
const icons = {
  like: <Heart {...gray} />,
  liked: <Heart {...gray} color={colorStyles.system_red} fill={colorStyles.system_red} />,
  comments: <MessageCircle {...gray} />,
  achieved: <Trophy {...gray} />,
  answered: <ClipboardCheck {...gray} />,
  read: <Eye {...gray} />,
}

interface ActionButtonProps {
  readonly label: string
  readonly isDone: boolean
  readonly isBusy?: boolean
  readonly isDisabled?: boolean
  readonly onPress: () => void
  readonly testID?: string
}

export function FeedActionButtonWidget({ label, isDone, ...button }: ActionButtonProps) {
  if (!isDone) return <Button label={label} {...button} />
  return (
    <View role="button" aria-disabled aria-label={label} style={styles.done} testID={button.testID}>
      <View style={styles.check}>
        <Icon name="check" size={16} color={colors.primary} />
      </View>
      <Text kind="button" color="textSoft" style={styles.doneLabel}>
        {label}
      </Text>
    </View>
  )
}

export function FeedNavigationButtonWidget({ button }: { readonly button: NewsFeedNavigationButtonData }) {
  const language = useLanguage()
  const { navigateType, navigateTarget } = button
  function open(): void {
    if (navigateTarget === null) void logError('Error FeedNavigationButtonWidget: path is null', new Error().stack)
    else void onNavigateTo(navigateTarget, navigateType ?? 'route', { url: navigateTarget })
  }
  return <Button label={getButtonText(button, language)} kind="accent" onPress={open} />
}

const styles = StyleSheet.create({
  row: {
    width: '100%',
    maxWidth: 380,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  gap: { width: 50, height: touchTarget },
  action: {
    minWidth: touchTarget,
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingRight: space.s,
  },
  total: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: 6 },
  done: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  check: {
    width: 24,
    height: 24,
    borderRadius: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  doneLabel: { flexShrink: 1 },
})
