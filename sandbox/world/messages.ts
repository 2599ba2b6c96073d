import { initialUnreadByProfile, type Message, messages } from '../data/notifications'
import { RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'

/** A recipient of messages. Guests have `profileId` 0 and differ by `uuid`. */
export interface Reader {
  readonly profileId: number
  readonly uuid?: string
}

interface SentMessage extends Message {
  readonly sentAt: number
  /** Sent after the last reset, so nobody has read it yet. */
  readonly isNew?: boolean
}

const HOUR = 3_600_000
/** Each recipient has a separate entry for a message. Its ID combines message ID and profile ID. */
const ENTRY_ID_FACTOR = 100_000

const state = resettableState(() => ({
  messages: messages.map(
    (message, index): SentMessage => ({ ...message, sentAt: Date.now() - (index * 31 + 1) * HOUR }),
  ),
  readKeys: new Set<string>(),
}))

/** Newest first. */
export function messagesOf(reader: Reader) {
  const initialMessages = state.messages.filter(({ isNew }) => !isNew)
  return state.messages.map((message) => ({
    ...message,
    id: message.notificationId * ENTRY_ID_FACTOR + reader.profileId,
    isRead:
      state.readKeys.has(keyOf(reader, message.notificationId)) ||
      (!message.isNew && initialMessages.indexOf(message) >= (initialUnreadByProfile[reader.profileId] ?? 0)),
  }))
}

export const unreadOf = (reader: Reader): number => messagesOf(reader).filter(({ isRead }) => !isRead).length

/** `id` is the ID of the recipient's entry, not the `notificationId`. */
export function readMessage(reader: Reader, id: number) {
  const entry = messagesOf(reader).find((one) => one.id === id)
  if (!entry) throw new RefusedCall('NOTIFICATION_NOT_FOUND')
  state.readKeys.add(keyOf(reader, entry.notificationId))
  return { ...entry, isRead: true }
}

export function sendMessage(title: string, data: Message['data'] = null): void {
  const text = { EN: title, TH: title, zh_HK: title }
  const message = { notificationId: newId(), title: text, body: text, data, sentAt: Date.now(), isNew: true }
  state.messages = [message, ...state.messages]
}

const keyOf = ({ profileId, uuid = '' }: Reader, notificationId: number): string =>
  `${profileId}${uuid}/${notificationId}`
