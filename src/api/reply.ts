import * as v from 'valibot'
import { anything, type Field, model, required, text } from './fields'

/** How far a request of a screen has come. */
export type ApiStatus = 'initial' | 'inProgress' | 'success' | 'failure'

/** What the operator's servers wrap every answer in. */
export interface Reply<T> {
  readonly status: string | null
  readonly data: T
  /** Written for the user, on failure most of all. */
  readonly message: string | null
  readonly code: string | null
  readonly isSuccess: boolean
}

/** Makes the reader of one kind of reply: `client.get('users/account').then(readReply(account))`. */
export function readReply<T>(data: Field<T>): (body: unknown) => Reply<T> {
  const read = readBody(required(model({ status: text, data, message: text, code: text })))
  return (body) => {
    const reply = read(body)
    return { ...reply, isSuccess: reply.status === 'success' }
  }
}

/** The reader of replies whose data nobody needs, or that is read later. */
export const readPlainReply = readReply(anything)

/** The reader of an answer without the usual wrapping. */
export function readBody<T>(field: Field<T>): (body: unknown) => T {
  return (body) => v.parse(field, body)
}
