import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { Language } from '../../src/core/language'
import { englishOrChinese, type Localized, textIn } from '../data/localized'
import { textsByTopic } from '../data/post_bodies'
import { surveys } from '../data/post_surveys'
import { postDocument, postDocumentWithCalls } from '../pages/post_document'
import { bodyOf, httpError, requestLanguage, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { change, changeEach } from '../world/changes'
import { type Comment, news, postWith, publishPost, setCommentCount, setPostCount } from '../world/news'
import { fullNameOf, ownProfile, profileWith, shortNameOf } from '../world/profiles'
import { newId, resettableState } from '../world/resettable_state'
import { serveUpload, storeUpload } from '../world/uploads'

const PAGE_SIZE = 10

const texts = resettableState(() => ({ missing: null as 'thai' | 'english' | null }))

type Post = ReturnType<typeof postWith>

const answersByQuestion = v.nullable(v.record(v.string(), v.unknown()))
const reader = v.object({ memberId: v.number(), profileId: v.number() })

export const calls = new Hono()
  .post('/api/newsfeeds/feed', async (c) => {
    const { page } = await memberBodyOf(c, v.object({ ...reader.entries, page: v.number() }))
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
    const logEntry = {
      newsfeedPostId: number,
      notificationId: number,
      profileId: number,
      guestUUID: v.nullable(v.string()),
    }
    await bodyOf(c, v.object(logEntry))
    return success(c)
  })
  .post('/api/newsfeeds/post/:id', async (c) => {
    const { memberId } = await memberBodyOf(c, reader)
    const post = postWith(c.req.param('id'))
    post.readBy.add(memberId)
    return success(c, fullPostRecord(c, post))
  })
  .get('/api/guest/post/:id', (c) => {
    callerOf(c)
    return success(c, fullPostRecord(c, postWith(c.req.param('id'))))
  })
  .post('/api/newsfeeds/post/:id/like', async (c) => {
    const { memberId } = await memberBodyOf(c, reader)
    const { likedBy } = postWith(c.req.param('id'))
    const isUnlike = likedBy.delete(memberId)
    if (!isUnlike) likedBy.add(memberId)
    return success(c, { id: newId(), action: isUnlike ? 'unlike' : 'like', createdAt: new Date().toISOString() })
  })
  .post('/api/newsfeeds/post/:id/achieve', async (c) => {
    const { memberId } = await memberBodyOf(c, reader)
    const { doneBy } = postWith(c.req.param('id'))
    const doneAt = doneBy.get(memberId) ?? new Date()
    doneBy.set(memberId, doneAt)
    return success(c, { id: newId(), action: 'achieve', createdAt: doneAt.toISOString() })
  })
  .post('/api/newsfeeds/post/:id/send-answer', async (c) => {
    const { memberId, answer } = await memberBodyOf(c, v.object({ ...reader.entries, answer: answersByQuestion }))
    postWith(c.req.param('id')).answeredBy.set(memberId, answer)
    return success(c)
  })
  .post('/api/newsfeeds/post/:id/comment', async (c) => {
    const member = memberOf(c)
    const { profileId, comment, image, parentCommentId } = await c.req.parseBody()
    const post = postWith(c.req.param('id'))
    const newComment: Comment = {
      id: newId(),
      profileId: ownProfile(member, Number(profileId)).profileId,
      comment: String(comment),
      commentImage: image instanceof File ? storeUpload('comments', image) : null,
      createdAt: new Date().toISOString(),
    }
    post.comments = parentCommentId
      ? post.comments.map((other) =>
          other.id === Number(parentCommentId) ? { ...other, replies: [...(other.replies ?? []), newComment] } : other,
        )
      : [...post.comments, newComment]
    return success(c, { id: newComment.id, action: 'comment', createdAt: newComment.createdAt })
  })
  .get('/cdn/comments/:name', serveUpload)

export const changes = {
  postCount: change(v.number(), setPostCount),
  commentCounts: changeEach(v.number(), setCommentCount),
  newPost: change(v.string(), (title) => publishPost(title)),
  /** Removes the texts of all posts in one language. */
  postsWithout: change(v.picklist(['thai', 'english']), (language) => {
    texts.missing = language
  }),
}

/** Throws if `memberId` or `profileId` in the request belongs to another account. */
async function memberBodyOf<Body extends v.InferOutput<typeof reader>>(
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
  const pagination = { total: posts.length, page, totalPage: Math.max(1, Math.ceil(posts.length / PAGE_SIZE)) }
  const shown = posts.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map((post) => summaryRecord(c, post))
  return success(c, shown, { pagination })
}

function textFields(c: Context, name: string, nameEN: string, text: Localized) {
  return {
    [name]: texts.missing === 'thai' ? '' : text.TH,
    [nameEN]: texts.missing === 'english' ? '' : englishOrChinese(requestLanguage(c), text),
  }
}

function summaryRecord(c: Context, post: Post) {
  const { kind, topic, picture, video, button, baseCounts, readBy, likedBy, doneBy, answeredBy, publishedAt } = post
  const caller = callerOf(c)
  const memberId = caller.kind === 'member' ? caller.member.memberId : 0
  const isOwn = ({ profileId }: Comment) => profileWith(profileId).memberId === memberId
  const times = { publishedDate: publishedAt, createdAt: publishedAt, updatedAt: publishedAt }
  return {
    id: post.id,
    type: kind,
    ...textFields(c, 'name', 'nameEN', post.title),
    ...textFields(c, 'caption', 'captionEN', textsByTopic[topic].caption),
    ...textFields(c, 'shortDescription', 'shortDescriptionEN', post.teaser),
    disableLikes: post.disableLikes ?? false,
    disableComments: post.disableComments ?? false,
    isPublished: true,
    isRead: readBy.has(memberId),
    isLiked: likedBy.has(memberId),
    isCommented: post.comments.some((comment) => [comment, ...(comment.replies ?? [])].some(isOwn)),
    isAchieved: doneBy.has(memberId),
    isAnswered: answeredBy.has(memberId),
    totalLikes: baseCounts.likes + likedBy.size,
    totalViews: baseCounts.views,
    totalComments: post.comments.reduce((sum, { replies = [] }) => sum + 1 + replies.length, 0),
    totalAchieves: kind === 'challenge' ? baseCounts.done + doneBy.size : 0,
    totalAnswers: kind === 'survey' ? baseCounts.done + answeredBy.size : 0,
    ...times,
    challengeDoneAt: doneBy.get(memberId)?.toISOString() ?? null,
    imageUrl: picture ? `/cdn/news/${picture}.svg` : null,
    // If this is null, the app shows `imageUrl` in every language.
    imageUrlEN: null,
    youtubeId: video ?? null,
    navigationButton: button && {
      navigateType: button.type,
      navigateTarget: button.target,
      ...textFields(c, 'buttonText', 'buttonTextEN', button.text),
    },
  }
}

function fullPostRecord(c: Context, post: Post) {
  // Posts that tests have added have no survey of their own.
  const questions = surveys[post.id] ?? surveys[137] ?? []
  const inLanguage = (text?: Localized) => (text ? textIn(requestLanguage(c), text) : null)
  return {
    ...summaryRecord(c, post),
    ...textFields(c, 'body', 'contentEN', bodyOfPost(c, post)),
    comments: post.comments.map((comment) => commentRecord(comment, post.id)),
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

function bodyOfPost(c: Context, { body, topic, button, kind, teaser }: Post): Localized {
  if (body) return body
  const isPlainText = kind === 'text' && topic !== 'science'
  if (isPlainText) return teaser
  const { origin, port } = new URL(c.req.url)
  const foreignSite = `http://foreign.localhost:${port}`
  const page = (language: Language) =>
    topic === 'app' && button
      ? postDocumentWithCalls(language, origin, foreignSite)
      : postDocument(topic, language, origin, foreignSite)
  return { EN: page('en'), TH: page('th'), zh_HK: page('zh-HK') }
}

function commentRecord({ profileId, replies = [], ...fields }: Comment, postId: number): object {
  const profile = profileWith(profileId)
  return {
    ...fields,
    postId,
    kitId: profile.kitCode,
    memberId: profile.memberId,
    fullname: fullNameOf(profile),
    shortname: shortNameOf(profile),
    profileImage: profile.profileImage,
    replies: replies.map((reply) => {
      return { ...commentRecord(reply, postId), replies: undefined, parentCommentId: fields.id }
    }),
  }
}
