import { answers, opinions } from '../data/post_comments'
import { type Post, posts } from '../data/posts'
import { RefusedCall } from '../replies'
import { newId, partOfWorld } from './parts'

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
  /** What other readers have done, before anybody here came. */
  readonly others: { readonly likes: number; readonly views: number; readonly done: number }
  /** IDs of members, by what they have done with the post. */
  readonly readBy: Set<number>
  readonly likedBy: Set<number>
  readonly doneBy: Map<number, Date>
  readonly answeredBy: Map<number, unknown>
  comments: readonly Comment[]
}

const HOUR = 3_600_000

export const news = partOfWorld(() => ({ posts: posts.map((post, index) => published(post, index * 19 + 2)) }))

export function postWith(id: string): PublishedPost {
  const post = news.posts.find((one) => String(one.id) === id)
  if (post) return post
  throw new RefusedCall('POST_NOT_FOUND')
}

/** Has the feed hold so many posts: the same ones over and over again. */
export function lengthenNews(count: number): void {
  news.posts = Array.from({ length: count }, (_, index) => {
    const post = posts[index % posts.length] ?? fail()
    return published({ ...post, id: 10_000 - index }, index * 5 + 2)
  })
}

/** Has readers say so much under a post. */
export function lengthenThread(postId: string, count: number): void {
  const post = postWith(postId)
  post.comments = commentsUnder(post.id, post.publishedAt, count)
}

/** Another post appears on top of all others. */
export function publish(title: string): void {
  const [first = fail()] = posts
  const text = { EN: title, TH: title, zh_HK: title }
  news.posts = [published({ ...first, id: newId(), title: text }, 0), ...news.posts]
}

function published(post: Post, hoursAgo: number): PublishedPost {
  const mixed = (post.id * 7919) % 1000
  const publishedAt = new Date(Date.now() - hoursAgo * HOUR)
  return {
    ...post,
    publishedAt,
    others: { likes: 24 + mixed * 2, views: 900 + mixed * 13, done: 12 + mixed },
    readBy: new Set(),
    likedBy: new Set(),
    doneBy: new Map(),
    answeredBy: new Map(),
    comments: post.disableComments ? [] : commentsUnder(post.id, publishedAt),
  }
}

function commentsUnder(postId: number, publishedAt: Date, count = 2 + (postId % 6) - (postId % 3)): readonly Comment[] {
  const since = (hours: number) =>
    new Date(Math.min(publishedAt.getTime() + hours * HOUR, Date.now() - 60_000)).toISOString()
  const written = ({ picture, ...words }: (typeof opinions)[number], id: number, hours: number): Comment => ({
    ...words,
    id,
    commentImage: picture ? `/cdn/news/${picture}.svg` : null,
    createdAt: since(hours),
  })
  return Array.from({ length: count }, (_, index) => {
    const id = postId * 10_000 + index * 10
    const opinion = opinions[(index + (postId % 3)) % opinions.length] ?? fail()
    const replies = answers.slice(0, (postId + index) % 3)
    return {
      ...written(opinion, id, index + 1),
      replies: replies.map((answer, place) => written(answer, id + place + 1, index + 2)),
    }
  })
}

function fail(): never {
  throw new Error('The sandbox has no posts')
}
