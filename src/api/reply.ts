import * as v from 'valibot'
import { Listeners } from '../core/listeners'
import { logError } from '../telemetry/error_log'
import { ApiError } from './api_error'
import { type Field, model, nothing, required, text } from './fields'

export type ApiStatus = 'initial' | 'inProgress' | 'success' | 'failure'

export interface Reply<T> {
  readonly status: string | null
  readonly data: T
  /** Text for the user. */
  readonly message: string | null
  readonly code: string | null
  readonly isSuccess: boolean
}

/**
 * Returns a function that parses a reply: `client.get('users/account').then(readReply(account))`. If the server has
 * rejected the request, `isSuccess` is false.
 *
 * @param isStatusOptional Set this for requests to which the server may respond without a status.
 */
export function readReply<T>(data: Field<T>, { isStatusOptional = false } = {}): (body: unknown) => Reply<T> {
  const read = readBody(model({ status: text, data, message: text, code: text }))
  return (body) => {
    replyListeners.notify(data, body)
    const reply = read(body)
    return { ...reply, isSuccess: reply.status === 'success' || (isStatusOptional && reply.status === null) }
  }
}

/** Unit tests use this to compare the models with the responses. */
export const replyListeners = new Listeners<[data: Field, body: unknown]>()

export const readOutcome = readReply(nothing)

/**
 * For responses without the structure of a `Reply`. The returned function throws an `ApiError` if the body is invalid.
 */
export function readBody<T>(field: Field<T>): (body: unknown) => NonNullable<T> {
  // Create this error now, so that its stack trace shows the caller.
  const callSite = new Error()
  return (body) => {
    const { value, fault } = tryToRead(field, body)
    if (value !== undefined) return value
    void logError(fault, callSite.stack)
    throw new ApiError('format', fault)
  }
}

/** If the value is invalid, `fault` describes the problem. */
export function tryToRead<T>(field: Field<T>, body: unknown): { value?: NonNullable<T>; fault: string } {
  const result = v.safeParse(required(field), body, { message: ({ expected }) => `not ${expected}` })
  if (result.success) return { value: result.output, fault: '' }
  const [issue] = result.issues
  return { fault: `${v.getDotPath(issue) ?? 'the reply'}: ${issue.message}` }
}
