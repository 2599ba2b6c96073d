import { accepted, Refusal } from '../../api/load_and_send'
import { NewsFeedRepository } from '../../api/news/newsfeed_repository'
import { shared } from '../../core/bloc'
import { Listeners } from '../../core/listeners'
import { wait } from '../../core/wait'
import { type UserIds, userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import type { Feed } from './feed'

const MAX_FAILURES = 2
/** After an error, the server may still need this number of milliseconds to process the like. */
const PROPAGATION_TIME = 2000

/**
 * Saves likes on the server. Each request toggles the like. So before a retry, the app must check whether the failed
 * request has changed the like.
 */
class Likes {
  /** Likes that are not saved yet. False means that the user has removed the like. */
  private readonly pendingLikes = new Map<string, boolean>()
  /** Posts for which the last request failed. The server may have saved the like anyway. */
  private readonly unclear = new Set<string>()
  private readonly reverted = new Listeners<[postId: number, isLiked: boolean]>()

  constructor(private readonly news = new NewsFeedRepository()) {}

  /** Adds a listener for likes that could not be saved. */
  readonly onReverted = this.reverted.add

  toggle(post: Feed): Feed {
    const key = keyOf(post.id)
    const isSending = this.pendingLikes.has(key)
    this.pendingLikes.set(key, !post.isLiked)
    if (!isSending) void this.synchronize(key, post, userRepository)
    return withLike(post, !post.isLiked)
  }

  /** Adds the user's unsaved like to a post that was just loaded. */
  applyTo(post: Feed): Feed {
    return withLike(post, this.pendingLikes.get(keyOf(post.id)) ?? post.isLiked)
  }

  private async synchronize(key: string, post: Feed, { memberId, profileId }: UserIds): Promise<void> {
    const id = String(post.id)
    const userIds = { memberId, profileId }
    let isLikedOnServer = post.isLiked
    let isUnclear = this.unclear.delete(key)
    let failures = 0
    // If another member has signed in, don't save the like for that member.
    const isSameMember = () => userRepository.memberId === memberId
    await wait(0) // let the button update first
    while (isSameMember() && failures < MAX_FAILURES && (isUnclear || isLikedOnServer !== this.pendingLikes.get(key))) {
      try {
        if (isUnclear) {
          isLikedOnServer = accepted(await this.news.getSingleFeed(id, userIds))?.isLiked ?? isLikedOnServer
          isUnclear = false
        } else {
          accepted(await this.news.likeFeed(id, userIds))
          isLikedOnServer = !isLikedOnServer
        }
      } catch (error) {
        void logError(error)
        if (error instanceof Refusal || isUnclear) break
        isUnclear = true // the failed request may have changed the like on the server
        failures += 1
        await wait(PROPAGATION_TIME)
      }
    }
    if (isUnclear) this.unclear.add(key)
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

/** Key for `pendingLikes` and `unclear`. Contains the member ID, because several members can use one device. */
const keyOf = (postId: number): string => `${userRepository.memberId} ${postId}`
