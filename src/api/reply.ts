import * as v from 'valibot'
import { logError } from '../telemetry/error_log'
import { ApiError } from './api_error'
import { type Field, model, nothing, required, text } from './fields'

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

/**
 * Makes the reader of one kind of reply: `client.get('users/account').then(readReply(account))`. A reply that
 * the server refused is read like any other.
 */
export function readReply<T>(data: Field<T>): (body: unknown) => Reply<T> {
  const read = readBody(model({ status: text, data, message: text, code: text }))
  return (body) => {
    const reply = read(body)
    return { ...reply, isSuccess: reply.status === 'success' }
  }
}

/** The reader of replies of which only the outcome counts. */
export const readOutcome = readReply(nothing)

/**
 * The reader of an answer without the usual wrapping. An unreadable one is logged here, with the place where it is
 * wrong: the screen that asked only knows that there is no answer.
 */
export function readBody<T>(field: Field<T>): (body: unknown) => NonNullable<T> {
  const start = new Error()
  return (body) => {
    const { value, fault } = tryToRead(field, body)
    if (value !== undefined) return value
    void logError(fault, start.stack)
    throw new ApiError('format', fault)
  }
}

/** For what others can do without: no value where it can't be read, and in which place it is wrong. */
export function tryToRead<T>(field: Field<T>, body: unknown): { value?: NonNullable<T>; fault: string } {
  const result = v.safeParse(required(field), body, { message: ({ expected }) => `not ${expected}` })
  if (result.success) return { value: result.output, fault: '' }
  const [issue] = result.issues
  return { fault: `${v.getDotPath(issue) ?? 'the reply'}: ${issue.message}` }
}
