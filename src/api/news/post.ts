import * as v from 'valibot'
import { anything, bool, enumByName, type Infer, int, listOf, model, text, thaiDate, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

const no = withDefault(bool, false)
const none = withDefault(int, 0)

/** What stands under a comment, and the comment itself. */
const words = {
  id: int,
  memberId: int,
  comment: text,
  fullname: text,
  /** Address of the picture that came with it. */
  commentImage: text,
  shortname: text,
  profileImage: text,
  createdAt: thaiDate,
  ...eachIfReadable({ kitId: text, postId: int }),
}

const { parentCommentId } = eachIfReadable({ parentCommentId: int })
/** The type is checked, but the value is dropped: replies are nested in their comment. */
const checkedParentId = v.pipe(
  parentCommentId,
  v.transform(() => null),
)
const commentReply = model({ ...words, parentCommentId: checkedParentId })
export type FeedCommentReplyData = Infer<typeof commentReply>

const comment = model({ ...words, replies: listOf(commentReply) })
export type FeedCommentData = Infer<typeof comment>

/** Where a post leads on to. */
const navigationButton = model({
  navigateType: text,
  navigateTarget: text,
  buttonText: text,
  buttonTextEN: text,
})
export type NewsFeedNavigationButtonData = Infer<typeof navigationButton>

const surveyCondition = model({ op: text, key: text, action: text, goto: int })
const surveyItem = model({ label: text, key: text, value: anything })

/** One question of a survey; of the last one, only the words that close it. */
const surveyForm = model({
  key: text,
  type: text,
  required: no,
  label: text,
  value: anything,
  title: text,
  description: text,
  imageUrl: text,
  placeholder: text,
  helpText: text,
  errorMessage: text,
  condition: listOf(surveyCondition),
  items: listOf(surveyItem),
  /** Hides the label, description and picture of the question. Any value except false counts as true. */
  hiddenLabel: v.pipe(
    anything,
    v.transform((found) => found !== null && found !== false),
  ),
})
export type FeedSurveyFormData = Infer<typeof surveyForm>
export type FeedSurveyFormItemData = FeedSurveyFormData['items'][number]
export type FeedSurveyFormConditionData = FeedSurveyFormData['condition'][number]

/** A post of the feed. Its texts come in Thai and, under names that end in EN, in English. */
export const feedData = model({
  id: int,
  name: text,
  nameEN: text,
  caption: text,
  captionEN: text,
  type: enumByName(['text', 'challenge', 'survey', 'video', 'image']),
  shortDescription: text,
  shortDescriptionEN: text,
  disableComments: no,
  disableLikes: no,
  isLiked: no,
  isAchieved: no,
  isAnswered: no,
  totalLikes: none,
  totalViews: none,
  totalComments: none,
  totalAchieves: none,
  totalAnswers: none,
  publishedDate: thaiDate,
  challengeDoneAt: thaiDate,
  imageUrl: text,
  imageUrlEN: text,
  youtubeId: text,
  body: text,
  contentEN: text,
  comments: listOf(comment),
  surveyForm: listOf(surveyForm),
  navigationButton,
  ...eachIfReadable({
    /** Whether this reader has opened the post, and commented on it. */
    isRead: no,
    isCommented: no,
    isPublished: no,
    createdAt: thaiDate,
    updatedAt: thaiDate,
  }),
})
export type FeedData = Infer<typeof feedData>

/** What became of a like, a challenge or a comment. */
export const newsFeedAction = model({ id: int, createdAt: thaiDate, ...eachIfReadable({ action: text }) })
export type NewsFeedActionData = Infer<typeof newsFeedAction>
