import * as v from 'valibot'
import { anything, bool, enumByName, type Infer, int, listOf, model, text, thaiDate, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

const flag = withDefault(bool, false)
const count = withDefault(int, 0)

const commentFields = {
  id: int,
  memberId: int,
  comment: text,
  fullname: text,
  commentImage: text,
  shortname: text,
  profileImage: text,
  createdAt: thaiDate,
  ...eachIfReadable({ kitId: text, postId: int }),
}

const { parentCommentId } = eachIfReadable({ parentCommentId: int })
/**
 * Logs an error if the ID is invalid, and then drops the ID. The app doesn't need the ID, because each comment contains
 * its replies.
 */
const checkedParentId = v.pipe(
  parentCommentId,
  v.transform(() => null),
)
const commentReply = model({ ...commentFields, parentCommentId: checkedParentId })
export type FeedCommentReplyData = Infer<typeof commentReply>

const comment = model({ ...commentFields, replies: listOf(commentReply) })
export type FeedCommentData = Infer<typeof comment>

const navigationButton = model({
  navigateType: text,
  navigateTarget: text,
  buttonText: text,
  buttonTextEN: text,
})
export type NewsFeedNavigationButtonData = Infer<typeof navigationButton>

const surveyCondition = model({ op: text, key: text, action: text, goto: int })
const surveyItem = model({ label: text, key: text, value: anything })

/** A survey question. If the last question has the type "Submit", it only contains the closing text of the survey. */
const surveyQuestion = model({
  key: text,
  type: text,
  required: flag,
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
  /** Hides the label, description and picture of the question. Any value except false and null counts as true. */
  hiddenLabel: v.pipe(
    anything,
    v.transform((value) => value !== null && value !== false),
  ),
})
export type FeedSurveyFormData = Infer<typeof surveyQuestion>
export type FeedSurveyFormItemData = FeedSurveyFormData['items'][number]
export type FeedSurveyFormConditionData = FeedSurveyFormData['condition'][number]

/** A post of the feed. Fields with the suffix `EN` are in English, the other texts in Thai. */
export const feedData = model({
  id: int,
  name: text,
  nameEN: text,
  caption: text,
  captionEN: text,
  type: enumByName(['text', 'challenge', 'survey', 'video', 'image']),
  shortDescription: text,
  shortDescriptionEN: text,
  disableComments: flag,
  disableLikes: flag,
  isLiked: flag,
  isAchieved: flag,
  isAnswered: flag,
  totalLikes: count,
  totalViews: count,
  totalComments: count,
  totalAchieves: count,
  totalAnswers: count,
  publishedDate: thaiDate,
  challengeDoneAt: thaiDate,
  imageUrl: text,
  imageUrlEN: text,
  youtubeId: text,
  body: text,
  contentEN: text,
  comments: listOf(comment),
  surveyForm: listOf(surveyQuestion),
  navigationButton,
  ...eachIfReadable({
    isRead: flag,
    isCommented: flag,
    isPublished: flag,
    createdAt: thaiDate,
    updatedAt: thaiDate,
  }),
})
export type FeedData = Infer<typeof feedData>

/** Result of a like, a completed challenge or a comment. */
export const newsFeedAction = model({ id: int, createdAt: thaiDate, ...eachIfReadable({ action: text }) })
export type NewsFeedActionData = Infer<typeof newsFeedAction>
