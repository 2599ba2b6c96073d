/*
 * Keeps one list of messages for all recipients and derives from it what each recipient sees.
 * `messagesOf` adds the recipient's IDs and read marks, and both the unread count and
 * `readMessage` work on its result. Read marks are stored apart from the messages, as keys of
 * recipient and message, so reading a message changes nothing for others.
 */
import { initialUnreadByProfile, type Message, messages } from '../data/notifications'
import { RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'

/** A profile or a guest. Guests have `profileId` 0 and a `uuid`. */
export interface Recipient {
  readonly profileId: number
  readonly uuid?: string
}

interface SentMessage extends Message {
  readonly sentAt: number
  /** True if the message was sent after the last reset. */
  readonly isNew?: boolean
}

/**
 * Must stand above `state`, because `resettableState` calls its function at once.
 */
const HOUR = 3_600_000

const state = resettableState(() => ({
  messages: messages.map(
    (message, index): SentMessage => ({ ...message, sentAt: Date.now() - (index * 31 + 1) * HOUR }),
  ),
  readKeys: new Set<string>(),
}))

/** Newest first. */
export function messagesOf(recipient: Recipient) {
  // New messages are left out so that they don't shift the indexes. With an initial unread count
  // of 2, the messages at indexes 0 and 1 are unread until someone reads them, and later ones
  // count as read.
  const initialMessages = state.messages.filter(({ isNew }) => !isNew)
  return state.messages.map((message) => ({
    ...message,
    // Each recipient needs a different ID for the same message.
    id: message.notificationId * 100_000 + recipient.profileId,
    isRead:
      state.readKeys.has(keyOf(recipient, message.notificationId)) ||
      (!message.isNew && initialMessages.indexOf(message) >= (initialUnreadByProfile[recipient.profileId] ?? 0)),
  }))
}

export const unreadOf = (recipient: Recipient): number => messagesOf(recipient).filter(({ isRead }) => !isRead).length

export function readMessage(recipient: Recipient, id: number) {
  const entry = messagesOf(recipient).find((candidate) => candidate.id === id)
  if (!entry) throw new RefusedCall('NOTIFICATION_NOT_FOUND')
  state.readKeys.add(keyOf(recipient, entry.notificationId))
  return { ...entry, isRead: true }
}

export function sendMessage(title: string, data: Message['data'] = null): void {
  const text = { EN: title, TH: title, zh_HK: title }
  const message = { notificationId: newId(), title: text, body: text, data, sentAt: Date.now(), isNew: true }
  state.messages = [message, ...state.messages]
}

/**
 * Guests all have profile ID 0, so the uuid keeps their read marks apart.
 */
const keyOf = ({ profileId, uuid = '' }: Recipient, notificationId: number): string =>
  `${profileId}${uuid}/${notificationId}`
