/*
 * Builds the news posts with their comments and keeps them until the next reset. `toPublishedPost`
 * turns sample data into a post with its own empty sets and maps, and the reset, `setPostCount`
 * and `publishPost` all go through it. Base counts, comment numbers and comment IDs are computed
 * from the post ID, so the initial posts get the same ones after each reset, while times are
 * relative to now.
 */
import { sampleComments, sampleReplies } from '../data/post_comments'
import { type Post, posts } from '../data/posts'
import { RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'

export interface Comment {
  readonly id: number
  readonly profileId: number
  readonly comment: string
  readonly createdAt: string
  readonly commentImage?: string | null
  readonly replies?: readonly Comment[]
}

interface PublishedPost extends Post {
  readonly publishedAt: Date
  /** Initial numbers. The server adds new likes, completed challenges and survey answers to these numbers. */
  readonly baseCounts: { readonly likes: number; readonly views: number; readonly done: number }
  /** The following sets and maps contain member IDs. */
  readonly readBy: Set<number>
  readonly likedBy: Set<number>
  readonly doneBy: Map<number, Date>
  readonly answeredBy: Map<number, unknown>
  comments: readonly Comment[]
}

const HOUR = 3_600_000

export const news = resettableState(() => ({
  posts: posts.map((post, index) => toPublishedPost(post, index * 19 + 2)),
}))

export function postWith(id: string): PublishedPost {
  const post = news.posts.find((candidate) => String(candidate.id) === id)
  if (post) return post
  throw new RefusedCall('POST_NOT_FOUND')
}

export function setPostCount(count: number): void {
  // Repeats the sample posts as often as needed, under IDs that count down from 10,000. The posts
  // are rebuilt, so likes, answers and added comments are lost.
  news.posts = Array.from({ length: count }, (_, index) => {
    const post = posts[index % posts.length] ?? fail()
    return toPublishedPost({ ...post, id: 10_000 - index }, index * 5 + 2)
  })
}

export function setCommentCount(postId: string, count: number): void {
  const post = postWith(postId)
  post.comments = commentsUnder(post.id, post.publishedAt, count)
}

export function publishPost(title: string): void {
  const [first = fail()] = posts
  const text = { EN: title, TH: title, zh_HK: title }
  news.posts = [toPublishedPost({ ...first, id: newId(), title: text }, 0), ...news.posts]
}

function toPublishedPost(post: Post, hoursAgo: number): PublishedPost {
  // Spreads the numbers without randomness: post 3 gives 23,757 % 1000 = 757, thus 1,538 likes and
  // 769 completed challenges.
  const seed = (post.id * 7919) % 1000
  const publishedAt = new Date(Date.now() - hoursAgo * HOUR)
  return {
    ...post,
    publishedAt,
    baseCounts: { likes: 24 + seed * 2, views: 900 + seed * 13, done: 12 + seed },
    readBy: new Set(),
    likedBy: new Set(),
    doneBy: new Map(),
    answeredBy: new Map(),
    comments: post.disableComments ? [] : commentsUnder(post.id, publishedAt),
  }
}

/**
 * The default count is 2 or 5: post 2 gives 2 + 2 - 2 = 2, post 4 gives 2 + 4 - 1 = 5.
 */
function commentsUnder(postId: number, publishedAt: Date, count = 2 + (postId % 6) - (postId % 3)): readonly Comment[] {
  // Comments on a recent post would lie in the future, so the time is capped at one minute ago.
  const timeAfterPost = (hours: number) =>
    new Date(Math.min(publishedAt.getTime() + hours * HOUR, Date.now() - 60_000)).toISOString()
  const toComment = ({ picture, ...fields }: (typeof sampleComments)[number], id: number, hours: number): Comment => ({
    ...fields,
    id,
    commentImage: picture ? `/cdn/news/${picture}.svg` : null,
    createdAt: timeAfterPost(hours),
  })
  return Array.from({ length: count }, (_, index) => {
    // Steps of 10 leave room for the replies, of which there are at most two: the second comment
    // of post 3 is 30,010 and its reply 30,011.
    const id = postId * 10_000 + index * 10
    const sample = sampleComments[(index + (postId % 3)) % sampleComments.length] ?? fail()
    const replies = sampleReplies.slice(0, (postId + index) % 3)
    return {
      ...toComment(sample, id, index + 1),
      replies: replies.map((reply, replyIndex) => toComment(reply, id + replyIndex + 1, index + 2)),
    }
  })
}

function fail(): never {
  throw new Error('The sandbox has no posts')
}
