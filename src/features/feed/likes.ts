import { accepted, Refusal } from '../../api/load_and_send'
import { NewsFeedRepository } from '../../api/news/newsfeed_repository'
import { shared } from '../../core/bloc'
import { Listeners } from '../../core/listeners'
import { wait } from '../../core/wait'
import { type UserIds, userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import type { Feed } from './feed'

const MAX_FAILURES = 3
/** Milliseconds until all servers of the operator return the new state of a like. */
const PROPAGATION_TIME = 2000

/**
 * Saves likes on the server. The request toggles a like, so sending it twice would undo the like. Therefore each post
 * has at most one request in progress, and the app then loads the post again to check the result.
 */
class Likes {
  /** For posts whose like is being sent: true if the user likes the post now. */
  private readonly wanted = new Map<string, boolean>()
  /** Posts whose last request failed, so that it is unknown whether the server has saved the like. */
  private readonly unclear = new Set<string>()
  private readonly reverted = new Listeners<[postId: number, isLiked: boolean]>()

  constructor(private readonly news = new NewsFeedRepository()) {}

  /** Adds a listener for likes that could not be saved. It receives the state on the server. */
  readonly onReverted = this.reverted.add

  /** Returns the changed post immediately, and sends the like in the background. */
  toggle(post: Feed): Feed {
    const key = keyOf(post.id)
    const isSending = this.wanted.has(key)
    this.wanted.set(key, !post.isLiked)
    if (!isSending) void this.synchronize(key, post, userRepository)
    return withLike(post, !post.isLiked)
  }

  /** Updates a post from the server with a like that is still being sent. */
  applyTo(post: Feed): Feed {
    return withLike(post, this.wanted.get(keyOf(post.id)) ?? post.isLiked)
  }

  private async synchronize(key: string, post: Feed, { memberId, profileId }: UserIds): Promise<void> {
    const id = String(post.id)
    const reader = { memberId, profileId }
    let isLikedOnServer = post.isLiked
    let isKnown = !this.unclear.delete(key)
    let failures = 0
    // Requests use the current session, so they must stop when another member signs in.
    const isSameMember = () => userRepository.memberId === memberId
    await wait(0) // let the button update first
    while (isSameMember() && failures < MAX_FAILURES && !(isKnown && isLikedOnServer === this.wanted.get(key))) {
      try {
        if (isKnown) {
          accepted(await this.news.likeFeed(id, reader))
          isLikedOnServer = !isLikedOnServer
          isKnown = false
          await wait(PROPAGATION_TIME)
        } else {
          const isLiked = accepted(await this.news.getSingleFeed(id, reader))?.isLiked ?? isLikedOnServer
          // Counts as a failure. Otherwise a server that ignores the like would cause an endless loop.
          if (isLiked !== isLikedOnServer) failures += 1
          isLikedOnServer = isLiked
          isKnown = true
        }
      } catch (error) {
        void logError(error)
        if (error instanceof Refusal) break
        isKnown = false // the server may have processed the request
        failures += 1
        await wait(failures * 1000)
      }
    }
    if (!isKnown) this.unclear.add(key)
    const wanted = this.wanted.get(key)
    this.wanted.delete(key)
    if (isSameMember() && isLikedOnServer !== wanted) this.reverted.notify(post.id, isLikedOnServer)
  }
}

export const likes = shared(() => new Likes())

export function withLike(post: Feed, isLiked: boolean): Feed {
  if (post.isLiked === isLiked) return post
  return { ...post, isLiked, totalLikes: post.totalLikes + (isLiked ? 1 : -1) }
}

/** Contains the member ID, because several members can use the same device. */
const keyOf = (postId: number): string => `${userRepository.memberId} ${postId}`
