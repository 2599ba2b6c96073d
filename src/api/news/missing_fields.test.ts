import { missingFields } from '../missing_fields'
import { feedData, newsFeedAction } from './post'

const time = '2027-01-05T09:30:00.000Z'
const comment = {
  id: 1,
  kitId: 'VD24',
  postId: 7,
  memberId: 2,
  comment: 'Nice',
  fullname: 'Anna Lee',
  commentImage: 'a.png',
  shortname: 'AL',
  profileImage: 'b.png',
  createdAt: time,
}
const question = {
  key: 'rested',
  type: 'RadioButton',
  required: true,
  label: 'Rested?',
  value: 1,
  title: 'Sleep',
  description: 'Last night',
  imageUrl: 'a.png',
  placeholder: 'Here',
  helpText: 'Be honest',
  errorMessage: 'Choose one',
  hiddenLabel: true,
  condition: [{ op: '=', key: 'yes', action: 'goto', goto: 3 }],
  items: [{ label: 'Yes', key: 'yes', value: 1 }],
}
const post = {
  id: 7,
  name: 'a',
  nameEN: 'b',
  caption: 'c',
  captionEN: 'd',
  type: 'survey',
  shortDescription: 'e',
  shortDescriptionEN: 'f',
  isRead: true,
  isPublished: true,
  disableComments: true,
  disableLikes: true,
  isLiked: true,
  isCommented: true,
  isAchieved: true,
  isAnswered: true,
  totalLikes: 1,
  totalViews: 2,
  totalComments: 3,
  totalAchieves: 4,
  totalAnswers: 5,
  createdAt: time,
  publishedDate: time,
  updatedAt: time,
  challengeDoneAt: time,
  imageUrl: 'g.png',
  imageUrlEN: 'h.png',
  youtubeId: 'i',
  body: 'j',
  contentEN: 'k',
  comments: [{ ...comment, replies: [comment] }],
  surveyForm: [question],
  navigationButton: { navigateType: 'route', navigateTarget: '/feed', buttonText: 'l', buttonTextEN: 'm' },
}

test('reads all fields of posts and of actions on posts', () => {
  expect(missingFields(feedData, post)).toEqual([])
  expect(missingFields(newsFeedAction, { id: 1, action: 'like', createdAt: time })).toEqual([])
})

test.each([5, 'five'])('reads a reply to a comment, but drops its parent ID %j', (parentCommentId) => {
  const comments = [{ ...comment, replies: [{ ...comment, parentCommentId }] }]
  expect(missingFields(feedData, { ...post, comments })).toEqual(['comments.0.replies.0.parentCommentId'])
})
