import * as v from 'valibot'
import { logError } from '../telemetry/error_log'
import { ApiError } from './api_error'
import { type Field, model, nothing, required, text } from './fields'

export type ApiStatus = 'initial' | 'inProgress' | 'success' | 'failure'

export interface Reply<T> {
  readonly status: string | null
  readonly data: T
  /** Text for the user, usually about a failure. */
  readonly message: string | null
  readonly code: string | null
  readonly isSuccess: boolean
}

/**
 * Returns a function that parses a reply: `client.get('users/account').then(readReply(account))`. If the server has
 * rejected the request, the function doesn't throw but sets `isSuccess` to false.
 */
export function readReply<T>(data: Field<T>): (body: unknown) => Reply<T> {
  const read = readBody(model({ status: text, data, message: text, code: text }))
  return (body) => {
    const reply = read(body)
    return { ...reply, isSuccess: reply.status === 'success' }
  }
}

/** Parses a reply whose `data` the app does not need. */
export const readOutcome = readReply(nothing)

/**
 * Returns a function that parses the body of a response. Use this if the response doesn't have the structure of a
 * `Reply`. If the body is invalid, the function logs which value is wrong and throws an `ApiError`.
 */
export function readBody<T>(field: Field<T>): (body: unknown) => NonNullable<T> {
  // The stack trace of this error shows the caller. An error that is created when the response arrives would not show
  // it.
  const callSite = new Error()
  return (body) => {
    const { value, fault } = tryToRead(field, body)
    if (value !== undefined) return value
    void logError(fault, callSite.stack)
    throw new ApiError('format', fault)
  }
}

/** Parses a value without throwing. If it is invalid, `value` is missing and `fault` describes what is wrong. */
export function tryToRead<T>(field: Field<T>, body: unknown): { value?: NonNullable<T>; fault: string } {
  const result = v.safeParse(required(field), body, { message: ({ expected }) => `not ${expected}` })
  if (result.success) return { value: result.output, fault: '' }
  const [issue] = result.issues
  return { fault: `${v.getDotPath(issue) ?? 'the reply'}: ${issue.message}` }
}
