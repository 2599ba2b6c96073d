import { accepted, Refusal } from '../../api/load_and_send'
import { NewsFeedRepository } from '../../api/news/newsfeed_repository'
import { shared } from '../../core/bloc'
import { Listeners } from '../../core/listeners'
import { wait } from '../../core/wait'
import { type Reader, userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import type { Feed } from './feed'

/** So often a bad connection is tried before the like is taken back. */
const ATTEMPTS = 3
/** Until then, all servers of the operator have heard of a like. */
const SETTLED = 2000

/**
 * Sees to it that the servers know what readers like. The one call for it turns the like around, whichever way it was,
 * and a bad connection can lose it or bring it twice: so each post has one call on its way at most, and after it the
 * servers are asked what holds.
 */
class Likes {
  /** What readers have last tapped, until the servers say the same. */
  private readonly wanted = new Map<string, boolean>()
  /** Where nobody could say in the end what holds. */
  private readonly unsure = new Set<string>()
  private readonly takenBack = new Listeners<[postId: number, isLiked: boolean]>()

  constructor(private readonly news = new NewsFeedRepository()) {}

  /** Tells of likes that could not be brought about, and how it stands with them. */
  readonly onTakenBack = this.takenBack.add

  /** Likes the post, or no more; the answer is what the reader sees from now on. */
  turn(post: Feed): Feed {
    const key = keyOf(post.id)
    const isOnItsWay = this.wanted.has(key)
    this.wanted.set(key, !post.isLiked)
    if (!isOnItsWay) void this.bringAbout(key, post, userRepository)
    return withLike(post, !post.isLiked)
  }

  /** The post as its reader has left it, although the servers may not know yet. */
  applyTo(post: Feed): Feed {
    return withLike(post, this.wanted.get(keyOf(post.id)) ?? post.isLiked)
  }

  private async bringAbout(key: string, post: Feed, { memberId, profileId }: Reader): Promise<void> {
    const id = String(post.id)
    const reader = { memberId, profileId }
    let believed = post.isLiked
    let isKnown = !this.unsure.delete(key)
    let failures = 0
    // The next one to use the phone would like the post in place of this one.
    const isHere = () => userRepository.memberId === memberId
    await wait(0) // the heart comes first
    while (isHere() && failures < ATTEMPTS && !(isKnown && believed === this.wanted.get(key))) {
      try {
        if (isKnown) {
          accepted(await this.news.likeFeed(id, reader))
          believed = !believed
          isKnown = false
          await wait(SETTLED)
        } else {
          const isLiked = accepted(await this.news.getSingleFeed(id, reader))?.isLiked ?? believed
          // Servers that never say what they were told would be told for ever.
          if (isLiked !== believed) failures += 1
          believed = isLiked
          isKnown = true
        }
      } catch (error) {
        void logError(error)
        if (error instanceof Refusal) break
        isKnown = false // it may have arrived all the same
        failures += 1
        await wait(failures * 1000)
      }
    }
    if (!isKnown) this.unsure.add(key)
    const wanted = this.wanted.get(key)
    this.wanted.delete(key)
    if (isHere() && believed !== wanted) this.takenBack.tell(post.id, believed)
  }
}

export const likes = shared(() => new Likes())

export function withLike(post: Feed, isLiked: boolean): Feed {
  if (post.isLiked === isLiked) return post
  return { ...post, isLiked, totalLikes: post.totalLikes + (isLiked ? 1 : -1) }
}

/** Whoever comes next has likes of their own. */
const keyOf = (postId: number): string => `${userRepository.memberId} ${postId}`
