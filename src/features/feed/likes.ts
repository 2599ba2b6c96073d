import { accepted, Refusal } from '../../api/load_and_send'
import { NewsFeedRepository } from '../../api/news/newsfeed_repository'
import { shared } from '../../core/bloc'
import { Listeners } from '../../core/listeners'
import { wait } from '../../core/wait'
import { type UserIds, userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import type { Feed } from './feed'

const MAX_FAILURES = 3
/** Time in milliseconds that the server needs until a reloaded post contains a new like. */
const PROPAGATION_TIME = 2000

/**
 * Saves likes on the server. The request toggles a like, so sending it twice would undo the like. Therefore each post
 * has at most one request in progress. After each request, the app loads the post again to check the result.
 */
class Likes {
  /**
   * Likes that the server has not saved yet. The keys come from `keyOf`. True for a new like, false for a removed like.
   */
  private readonly pendingLikes = new Map<string, boolean>()
  /** Keys of the posts whose last request failed. The server may have saved the like nevertheless. */
  private readonly unclear = new Set<string>()
  private readonly reverted = new Listeners<[postId: number, isLiked: boolean]>()

  constructor(private readonly news = new NewsFeedRepository()) {}

  /** Adds a listener for likes that could not be saved. The listener receives the state on the server. */
  readonly onReverted = this.reverted.add

  /** Adds or removes the user's like. Returns the changed post immediately, and sends the change in the background. */
  toggle(post: Feed): Feed {
    const key = keyOf(post.id)
    const isSending = this.pendingLikes.has(key)
    this.pendingLikes.set(key, !post.isLiked)
    if (!isSending) void this.synchronize(key, post, userRepository)
    return withLike(post, !post.isLiked)
  }

  /**
   * Returns the post with the user's latest like, which the server may not have saved yet. Call this for each post that
   * the server returns.
   */
  applyTo(post: Feed): Feed {
    return withLike(post, this.pendingLikes.get(keyOf(post.id)) ?? post.isLiked)
  }

  private async synchronize(key: string, post: Feed, { memberId, profileId }: UserIds): Promise<void> {
    const id = String(post.id)
    const userIds = { memberId, profileId }
    let isLikedOnServer = post.isLiked
    let isVerified = !this.unclear.delete(key)
    let failures = 0
    // Requests use the current session, so they must stop when another member signs in.
    const isSameMember = () => userRepository.memberId === memberId
    await wait(0) // let the button update first
    while (
      isSameMember() &&
      failures < MAX_FAILURES &&
      !(isVerified && isLikedOnServer === this.pendingLikes.get(key))
    ) {
      try {
        if (isVerified) {
          accepted(await this.news.likeFeed(id, userIds))
          isLikedOnServer = !isLikedOnServer
          isVerified = false
          await wait(PROPAGATION_TIME)
        } else {
          const isLiked = accepted(await this.news.getSingleFeed(id, userIds))?.isLiked ?? isLikedOnServer
          // Count an unexpected state as a failure. Otherwise, a server that ignores likes would cause an endless loop.
          if (isLiked !== isLikedOnServer) failures += 1
          isLikedOnServer = isLiked
          isVerified = true
        }
      } catch (error) {
        void logError(error)
        if (error instanceof Refusal) break
        isVerified = false // the server may have processed the request
        failures += 1
        await wait(failures * 1000)
      }
    }
    if (!isVerified) this.unclear.add(key)
    const isLikedByUser = this.pendingLikes.get(key)
    this.pendingLikes.delete(key)
    if (isSameMember() && isLikedOnServer !== isLikedByUser) this.reverted.notify(post.id, isLikedOnServer)
  }
}

export const likes = shared(() => new Likes())

export function withLike(post: Feed, isLiked: boolean): Feed {
  if (post.isLiked === isLiked) return post
  return { ...post, isLiked, totalLikes: post.totalLikes + (isLiked ? 1 : -1) }
}

/** Returns the key of a post. It contains the member ID, because several members can use the same device. */
const keyOf = (postId: number): string => `${userRepository.memberId} ${postId}`
