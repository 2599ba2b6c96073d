import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { inPlaceOfEnglish, type Localized, textIn } from '../data/localized'
import { subjects } from '../data/post_bodies'
import { surveys } from '../data/post_surveys'
import { postDocument, postDocumentWithCalls } from '../pages/post_document'
import { bodyOf, httpError, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { change, changeEach } from '../world/changes'
import { type Comment, lengthenNews, lengthenThread, news, postWith, publish } from '../world/news'
import { newId } from '../world/parts'
import { fullNameOf, ownProfile, profileWith, shortNameOf } from '../world/profiles'
import { keepUpload, uploadAt } from '../world/uploads'

const PAGE = 10

type Post = ReturnType<typeof postWith>

/** By the keys of the questions. */
const answer = v.nullable(v.record(v.string(), v.unknown()))
const reader = v.object({ memberId: v.number(), profileId: v.number() })

/** Posts of the operator, and what readers do with them. */
export const calls = new Hono()
  .post('/api/newsfeeds/feed', async (c) => {
    const { page } = await readerOf(c, v.object({ ...reader.entries, page: v.number() }))
    return pageOf(c, page)
  })
  .post('/api/guest/feeds', async (c) => {
    callerOf(c)
    const { page } = await bodyOf(c, v.object({ page: v.number() }))
    return pageOf(c, page)
  })
  .post('/api/newsfeeds/log', async (c) => {
    callerOf(c)
    const number = v.nullable(v.number())
    const opening = {
      newsfeedPostId: number,
      notificationId: number,
      profileId: number,
      guestUUID: v.nullable(v.string()),
    }
    await bodyOf(c, v.object(opening))
    return success(c)
  })
  .post('/api/newsfeeds/post/:id', async (c) => {
    const { memberId } = await readerOf(c, reader)
    const post = postWith(c.req.param('id'))
    post.readBy.add(memberId)
    return success(c, wholePost(c, post))
  })
  .get('/api/guest/post/:id', (c) => {
    callerOf(c)
    return success(c, wholePost(c, postWith(c.req.param('id'))))
  })
  .post('/api/newsfeeds/post/:id/like', async (c) => {
    const { memberId } = await readerOf(c, reader)
    const { likedBy } = postWith(c.req.param('id'))
    const isTakenBack = likedBy.delete(memberId)
    if (!isTakenBack) likedBy.add(memberId)
    return success(c, { id: newId(), action: isTakenBack ? 'unlike' : 'like', createdAt: new Date().toISOString() })
  })
  .post('/api/newsfeeds/post/:id/achieve', async (c) => {
    const { memberId } = await readerOf(c, reader)
    const { doneBy } = postWith(c.req.param('id'))
    const doneAt = doneBy.get(memberId) ?? new Date()
    doneBy.set(memberId, doneAt)
    return success(c, { id: newId(), action: 'achieve', createdAt: doneAt.toISOString() })
  })
  .post('/api/newsfeeds/post/:id/send-answer', async (c) => {
    const { memberId, answer: given } = await readerOf(c, v.object({ ...reader.entries, answer }))
    postWith(c.req.param('id')).answeredBy.set(memberId, given)
    return success(c)
  })
  .post('/api/newsfeeds/post/:id/comment', async (c) => {
    const member = memberOf(c)
    const { profileId, comment, image, parentCommentId } = await c.req.parseBody()
    const post = postWith(c.req.param('id'))
    const written: Comment = {
      id: newId(),
      profileId: ownProfile(member, Number(profileId)).profileId,
      comment: String(comment),
      commentImage: image instanceof File ? keepUpload('comments', image) : null,
      createdAt: new Date().toISOString(),
    }
    post.comments = parentCommentId
      ? post.comments.map((one) =>
          one.id === Number(parentCommentId) ? { ...one, replies: [...(one.replies ?? []), written] } : one,
        )
      : [...post.comments, written]
    return success(c, { id: written.id, action: 'comment', createdAt: written.createdAt })
  })
  .get('/cdn/comments/:name', uploadAt)

export const changes = {
  /** How many posts there are. */
  newsLength: change(v.number(), lengthenNews),
  /** How many comments posts have, by the ids of the posts. */
  threads: changeEach(v.number(), lengthenThread),
  /** The title of a post that appears now. */
  newPost: change(v.string(), publish),
}

/** Nobody reads or acts as somebody else. */
async function readerOf<Body extends v.InferOutput<typeof reader>>(
  c: Context,
  schema: v.GenericSchema<unknown, Body>,
): Promise<Body> {
  const member = memberOf(c)
  const body = await bodyOf(c, schema)
  ownProfile(member, body.profileId)
  if (body.memberId !== member.memberId) throw httpError(403, { status: 'error', message: 'This is another account.' })
  return body
}

function pageOf(c: Context, page: number) {
  const { posts } = news
  const pagination = { total: posts.length, page, totalPage: Math.max(1, Math.ceil(posts.length / PAGE)) }
  const shown = posts.slice((page - 1) * PAGE, page * PAGE).map((post) => summaryOf(c, post))
  return success(c, shown, { pagination })
}

function pair(c: Context, name: string, nameEN: string, text: Localized) {
  return { [name]: text.TH, [nameEN]: inPlaceOfEnglish(c.req.header('language'), text) }
}

function summaryOf(c: Context, post: Post) {
  const { kind, topic, picture, film, button, others, readBy, likedBy, doneBy, answeredBy, publishedAt } = post
  const caller = callerOf(c)
  const memberId = caller.kind === 'member' ? caller.member.memberId : 0
  const isOwn = ({ profileId }: Comment) => profileWith(profileId).memberId === memberId
  const times = { publishedDate: publishedAt, createdAt: publishedAt, updatedAt: publishedAt }
  return {
    id: post.id,
    type: kind,
    ...pair(c, 'name', 'nameEN', post.title),
    ...pair(c, 'caption', 'captionEN', subjects[topic].caption),
    ...pair(c, 'shortDescription', 'shortDescriptionEN', post.teaser),
    disableLikes: post.disableLikes ?? false,
    disableComments: post.disableComments ?? false,
    isPublished: true,
    isRead: readBy.has(memberId),
    isLiked: likedBy.has(memberId),
    isCommented: post.comments.some((comment) => [comment, ...(comment.replies ?? [])].some(isOwn)),
    isAchieved: doneBy.has(memberId),
    isAnswered: answeredBy.has(memberId),
    totalLikes: others.likes + likedBy.size,
    totalViews: others.views,
    totalComments: post.comments.reduce((sum, { replies = [] }) => sum + 1 + replies.length, 0),
    totalAchieves: kind === 'challenge' ? others.done + doneBy.size : 0,
    totalAnswers: kind === 'survey' ? others.done + answeredBy.size : 0,
    ...times,
    challengeDoneAt: doneBy.get(memberId)?.toISOString() ?? null,
    imageUrl: picture ? `/cdn/news/${picture}.svg` : null,
    // Missing, so the app shows `imageUrl` in every language.
    imageUrlEN: null,
    youtubeId: film ?? null,
    navigationButton: button && {
      navigateType: button.type,
      navigateTarget: button.target,
      ...pair(c, 'buttonText', 'buttonTextEN', button.text),
    },
  }
}

function wholePost(c: Context, post: Post) {
  const questions = surveys[post.id] ?? surveys[137] ?? []
  const inLanguage = (text?: Localized) => (text ? textIn(c.req.header('language'), text) : null)
  return {
    ...summaryOf(c, post),
    ...pair(c, 'body', 'contentEN', bodiesOf(c, post)),
    comments: post.comments.map((comment) => shownComment(comment, post.id)),
    surveyForm:
      post.kind === 'survey'
        ? questions.map(({ title, label, description, placeholder, errorMessage, items = [], ...question }) => ({
            value: null,
            required: false,
            imageUrl: null,
            helpText: null,
            hiddenLabel: false,
            condition: [],
            ...question,
            title: inLanguage(title),
            label: inLanguage(label),
            description: inLanguage(description),
            placeholder: inLanguage(placeholder),
            errorMessage: inLanguage(errorMessage),
            items: items.map(({ key, label }, index) => ({
              key,
              value: question.type === 'RadioButton' ? index + 1 : question.type === 'Checkbox' ? false : key,
              label: inLanguage(label),
            })),
          }))
        : [],
  }
}

function bodiesOf(c: Context, { body, topic, button, kind, teaser }: Post): Localized {
  if (body) return body
  // Short news are written without a page around them.
  if (kind === 'text' && topic !== 'science') return teaser
  const { origin, port } = new URL(c.req.url)
  const foreignSite = `http://foreign.localhost:${port}`
  const page = (language: 'en' | 'th' | 'zh-HK') =>
    topic === 'app' && button
      ? postDocumentWithCalls(language, origin, foreignSite)
      : postDocument(topic, language, origin, foreignSite)
  return { EN: page('en'), TH: page('th'), zh_HK: page('zh-HK') }
}

function shownComment({ profileId, replies = [], ...words }: Comment, postId: number): object {
  const profile = profileWith(profileId)
  return {
    ...words,
    postId,
    kitId: profile.kitCode,
    memberId: profile.memberId,
    fullname: fullNameOf(profile),
    shortname: shortNameOf(profile),
    profileImage: profile.profileImage,
    replies: replies.map((reply) => ({ ...shownComment(reply, postId), parentCommentId: words.id })),
  }
}
