import * as v from 'valibot'
import {
  anything,
  bool,
  enumByName,
  type Infer,
  int,
  listOf,
  model,
  text,
  thaiDate,
  unused,
  withDefault,
} from '../fields'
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
const commentReply = model({ ...commentFields, parentCommentId: unused(parentCommentId) })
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

/** The type "Submit" is not a question, but the closing text of the survey. */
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
  /** If true, the app hides the label, the description and the picture of the question. */
  hiddenLabel: v.pipe(
    anything,
    v.transform((value) => value !== null && value !== false),
  ),
})
export type FeedSurveyFormData = Infer<typeof surveyQuestion>
export type FeedSurveyFormItemData = FeedSurveyFormData['items'][number]
export type FeedSurveyFormConditionData = FeedSurveyFormData['condition'][number]

/** The texts are in Thai. Fields with the suffix `EN` contain the English texts. */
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

export const newsFeedAction = model({ id: int, createdAt: thaiDate, ...eachIfReadable({ action: text }) })
export type NewsFeedActionData = Infer<typeof newsFeedAction>
