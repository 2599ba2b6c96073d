import { type Message, messages, unreadAtFirst } from '../data/notifications'
import { RefusedCall } from '../replies'
import { newId, partOfWorld } from './parts'

/** Whose messages are meant. The profile of a guest is 0. */
export interface Reader {
  readonly profileId: number
  /** Tells guests apart. */
  readonly uuid?: string
}

interface SentMessage extends Message {
  readonly sentAt: number
  /** It came after the first day: nobody has read it then. */
  readonly isNew?: boolean
}

const HOUR = 3_600_000
/** Each reader has an entry of their own for a message. */
const PROFILES = 100_000

const sent = partOfWorld(() => ({
  messages: messages.map(
    (message, index): SentMessage => ({ ...message, sentAt: Date.now() - (index * 31 + 1) * HOUR }),
  ),
  /** By reader and message. */
  read: new Set<string>(),
}))

/** The newest first. */
export function messagesOf(reader: Reader) {
  const old = sent.messages.filter(({ isNew }) => !isNew)
  return sent.messages.map((message) => ({
    ...message,
    id: message.notificationId * PROFILES + reader.profileId,
    isRead:
      sent.read.has(keyOf(reader, message.notificationId)) ||
      (!message.isNew && old.indexOf(message) >= (unreadAtFirst[reader.profileId] ?? 0)),
  }))
}

export const unreadOf = (reader: Reader): number => messagesOf(reader).filter(({ isRead }) => !isRead).length

/** The entry is named by its own id, not by that of the message. */
export function readMessage(reader: Reader, id: number) {
  const entry = messagesOf(reader).find((one) => one.id === id)
  if (!entry) throw new RefusedCall('NOTIFICATION_NOT_FOUND')
  sent.read.add(keyOf(reader, entry.notificationId))
  return { ...entry, isRead: true }
}

/** Another message reaches everybody. */
export function sendMessage(title: string, data: Message['data'] = null): void {
  const text = { EN: title, TH: title, zh_HK: title }
  const message = { notificationId: newId(), title: text, body: text, data, sentAt: Date.now(), isNew: true }
  sent.messages = [message, ...sent.messages]
}

const keyOf = ({ profileId, uuid = '' }: Reader, notificationId: number): string =>
  `${profileId}${uuid}/${notificationId}`
