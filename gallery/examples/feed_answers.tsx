import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { feedData } from '../../src/api/news/post'
import { readBody } from '../../src/api/reply'
import { EmojiPanel } from '../../src/features/feed/comments/emoji_panel'
import { commentsFromData } from '../../src/features/feed/comments/feed_comment'
import { FeedCommentReplyExpandWidget, FeedCommentWidget } from '../../src/features/feed/comments/feed_comment_widget'
import type { SurveyFormSettings } from '../../src/features/feed/survey/feed_survey_bloc'
import { SurveyQuestion } from '../../src/features/feed/survey/survey_question'
import { build } from '../../src/session/build_settings'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const now = Date.now()
const commentBy = (id: number, fullname: string, comment: string | null, hoursAgo: number, picture?: string) => ({
  id,
  fullname,
  shortname: 'PA',
  comment,
  commentImage: picture && new URL(`/cdn/news/${picture}.svg`, build().VIDEO_PICTURES_URL).href,
  createdAt: new Date(now - hoursAgo * 3_600_000).toISOString(),
})
const { comments, surveyForm } = readBody(feedData)({
  comments: [
    {
      ...commentBy(
        1,
        'Phornthip Alexandra Wongsakul-Richardson',
        'https://velmor.example/a/very/long/address/to/read',
        0,
      ),
      replies: [commentBy(11, 'มาลี ศรีสุวรรณ', 'Same here', 0), commentBy(12, 'ณัฐชา', null, 49, 'run')],
    },
    { ...commentBy(2, '陳大文', null, 49, 'market'), replies: [] },
  ],
  surveyForm: [
    {
      key: 'text',
      type: 'Input',
      label: 'Who cooks at your place?',
      placeholder: 'A name will do',
      helpText: 'Or two.',
    },
    { key: 'secret', type: 'Password', label: 'What does nobody know?', value: 'Nothing' },
    { key: 'date', type: 'Date', label: 'When did you last cook?', value: '2026-12-31' },
    { key: 'unknown', type: 'Stars', label: 'How do you like it?' },
    { key: 'bare', type: 'TextArea', label: 'Anything else?', hiddenLabel: true },
  ],
})

export const Comments = () => (
  <View>
    {commentsFromData(comments).map((comment, index) => (
      <FeedCommentWidget key={comment.id} comment={comment} index={index} onReply={nothing} onOpenReplies={nothing} />
    ))}
  </View>
)
export const Replies = () => (
  <View>
    {commentsFromData(comments)[0]?.replies.map((reply) => (
      <FeedCommentReplyExpandWidget key={reply.id} reply={reply} onPress={nothing} />
    ))}
  </View>
)
export const CommentPage = () => <Opened by={() => push('/feed-comment', { id: '139' })} />
export const Emoji = () => <EmojiPanel onPicked={nothing} />
export const QuestionWithFormTitle = () => (
  <View style={styles.questions}>
    {surveyForm.slice(0, 1).map((question) => (
      <Question key={question.key} first={question} form={{ title: 'Your kitchen', description: 'Six questions' }} />
    ))}
  </View>
)
export const Questions = () => (
  <View style={styles.questions}>
    {surveyForm.map((question) => (
      <Question key={question.key} first={question} />
    ))}
  </View>
)

interface QuestionProps {
  readonly first: (typeof surveyForm)[number]
  readonly form?: SurveyFormSettings
}

function Question({ first, form }: QuestionProps) {
  const [question, setQuestion] = useState(first)
  return <SurveyQuestion form={form} question={question} errorText={null} onChange={setQuestion} onSubmit={nothing} />
}

function nothing(): void {}

const styles = StyleSheet.create({ questions: { gap: space.m, padding: space.m } })
