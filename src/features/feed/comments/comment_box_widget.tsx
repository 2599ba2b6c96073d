import ImagePlus from 'lucide-react-native/icons/image-plus'
import SendHorizontal from 'lucide-react-native/icons/send-horizontal'
import Smile from 'lucide-react-native/icons/smile'
import { type ReactNode, type RefObject, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, TextInput, View } from 'react-native'
import { wait } from '../../../core/wait'
import { fontFamily } from '../../../platform/fonts'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Icon } from '../../../ui/icon'
import { popWith } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { showUploadImageDialog } from '../../../ui/pictures/photo_sheet'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, fontSizes, radius, space, touchTarget } from '../../../ui/theme'
import { EmojiPanel } from './emoji_panel'
import {
  type CommentBoxId,
  draftIn,
  FeedCommentAdded,
  type FeedCommentBloc,
  FeedCommentImageChanged,
  FeedCommentReplyCancel,
  FeedCommentTextChanged,
  parentIdIn,
} from './feed_comment_bloc'

const END_OF_TEXT = Number.POSITIVE_INFINITY

interface CommentBoxProps {
  readonly bloc: FeedCommentBloc
  readonly boxId: CommentBoxId
  readonly input: RefObject<TextInput | null>
}

export function CommentBoxWidget({ bloc, boxId, input }: CommentBoxProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const isGuest = useSession((user) => user.isGuest)
  const { text, imageFile } = useBlocState(bloc, (state) => draftIn(state, boxId))
  const isSending = useBlocState(bloc, (state) => state.sending !== null)
  const replyName = useBlocState(bloc, (state) => {
    const parent = parentIdIn(state, boxId)
    return parent === null ? null : (state.comments.find(({ id }) => id === parent)?.fullname ?? '')
  })
  const [isEmojiOpen, setIsEmojiOpen] = useState(false)
  const cursor = useRef(END_OF_TEXT)

  const change = (changed: string) => bloc.add(new FeedCommentTextChanged({ boxId, text: changed }))

  function submit(): void {
    input.current?.blur()
    setIsEmojiOpen(false)
    bloc.add(new FeedCommentAdded({ boxId }))
  }

  async function toggleEmoji(): Promise<void> {
    input.current?.blur()
    await wait(100) // until the keyboard has closed
    setIsEmojiOpen(!isEmojiOpen)
  }

  function insert(emoji: string): void {
    const before = text.slice(0, cursor.current)
    change(before + emoji + text.slice(before.length))
    cursor.current = before.length + emoji.length
  }

  async function pickImage(): Promise<void> {
    const title = t('feedCommentPage.addPicture')
    const photo = await showUploadImageDialog({ title, purpose: photoPurposeOf(bloc) })
    if (photo && photo !== 'delete') bloc.add(new FeedCommentImageChanged({ boxId, imageFile: photo }))
  }

  function cancelReply(): void {
    input.current?.blur()
    if (boxId === 'comments') bloc.add(new FeedCommentReplyCancel())
    else popWith('/feed-comment-replies', true)
  }

  const label = t(replyName === null ? 'feedCommentPage.commentPlaceholder' : 'feedCommentPage.replyPlaceholder')
  const canSend = text.trim() !== '' || imageFile !== null
  return (
    <>
      {imageFile && (
        <ChosenPicture
          url={imageFile.uri}
          onRemoved={() => bloc.add(new FeedCommentImageChanged({ boxId, imageFile: null }))}
        />
      )}
      {replyName !== null && <ReplyLine name={replyName} onCanceled={cancelReply} />}
      <View style={styles.row}>
        <BoxButton label={t('feedCommentPage.addPicture')} isDisabled={isGuest} onPress={() => void pickImage()}>
          <ImagePlus size={24} color={colors.primary} aria-hidden />
        </BoxButton>
        <View style={styles.field}>
          <TextInput
            ref={input}
            aria-label={label}
            allowFontScaling={false}
            value={text}
            onChangeText={change}
            onSelectionChange={({ nativeEvent }) => {
              cursor.current = nativeEvent.selection.start
            }}
            onFocus={() => setIsEmojiOpen(false)}
            placeholder={isGuest ? undefined : label}
            placeholderTextColor={colors.textSoft}
            editable={!isGuest}
            multiline
            numberOfLines={1}
            submitBehavior="blurAndSubmit"
            blurOnSubmit
            returnKeyType="send"
            onSubmitEditing={submit}
            style={[styles.input, { fontFamily: fontFamily(language, false) }]}
            testID="newsfeedCommentPage_commentInput"
          />
          <BoxButton label={t('feedCommentPage.addEmoji')} isDisabled={isGuest} onPress={() => void toggleEmoji()}>
            <Smile size={22} color={isEmojiOpen ? colors.primary : colors.textSoft} aria-hidden />
          </BoxButton>
        </View>
        <BoxButton
          label={t('feedCommentPage.sendButton')}
          isDisabled={isGuest || isSending}
          onPress={submit}
          testID="newsfeedCommentPage_sendButton"
        >
          {isSending ? (
            <ActivityIndicator color={colors.primary} aria-hidden />
          ) : (
            <SendHorizontal size={24} color={canSend ? colors.primary : colors.textSoft} aria-hidden />
          )}
        </BoxButton>
      </View>
      {isEmojiOpen && <EmojiPanel onPicked={insert} />}
    </>
  )
}

function ChosenPicture({ url, onRemoved }: { readonly url: string; readonly onRemoved: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.picture}>
      <NetworkImage url={url} width={116} height={116} borderRadius={radius.m} />
      <Tappable role="button" aria-label={t('option.uploadImage.delete')} onPress={onRemoved} style={styles.remove}>
        <View style={styles.cross}>
          <Icon name="close" size={16} color={colors.onPrimary} />
        </View>
      </Tappable>
    </View>
  )
}

function ReplyLine({ name, onCanceled }: { readonly name: string; readonly onCanceled: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.reply}>
      <Text kind="footnote" color="textSoft" lines={1} style={styles.replyName}>
        {t('feedCommentPage.replyingTo')}{' '}
        <Text kind="footnote" style={styles.bold}>
          {name}
        </Text>
      </Text>
      <Tappable role="button" aria-label={t('feedCommentPage.cancelButton')} onPress={onCanceled} hitSlop={12}>
        <Text kind="footnote" color="primary" style={styles.bold}>
          {t('feedCommentPage.cancelButton')}
        </Text>
      </Tappable>
    </View>
  )
}

export const photoPurposeOf = ({ feedId }: FeedCommentBloc): string => `comment ${feedId}`

interface BoxButtonProps {
  readonly label: string
  readonly isDisabled: boolean
  readonly onPress: () => void
  readonly testID?: string
  readonly children: ReactNode
}

function BoxButton({ label, isDisabled, ...button }: BoxButtonProps) {
  return (
    <Tappable
      role="button"
      aria-label={label}
      aria-disabled={isDisabled}
      disabled={isDisabled}
      style={[styles.button, isDisabled && styles.disabled]}
      {...button}
    />
  )
}

/** Browsers need this style to let the input grow with its text. */
const growing = { fieldSizing: 'content' } as object

const styles = StyleSheet.create({
  picture: { width: 116 },
  remove: {
    position: 'absolute',
    top: -12,
    right: -12,
    width: touchTarget,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
  },
  cross: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: colors.text,
  },
  reply: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  replyName: { flexShrink: 1 },
  bold: { fontWeight: '600' },
  row: { flexDirection: 'row', alignItems: 'flex-end', marginHorizontal: -space.s },
  field: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', borderRadius: 22, backgroundColor: colors.field },
  input: {
    flex: 1,
    minHeight: touchTarget,
    maxHeight: 140,
    paddingLeft: space.m,
    paddingVertical: 10,
    fontSize: fontSizes.callout,
    lineHeight: 24,
    color: colors.text,
    outlineStyle: 'none' as 'solid',
    ...growing,
  },
  button: { width: touchTarget, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
})
