import type { Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import * as v from 'valibot'
import { type Language, languageOf } from '../src/core/language'
import { type Localized, textIn } from './data/localized'
import { refusals } from './data/refusals'

export function success(
  c: Context,
  data: unknown = null,
  extraFields: { message?: string; [key: string]: unknown } = {},
) {
  return jsonOf(c, { status: 'success', data, ...extraFields })
}

/** The field that `jsonOf` adds to each object. */
export const UNKNOWN_FIELD = 'unknownField'

/**
 * The company's servers can omit empty fields, and add fields in later versions. So the sandbox does the same in all
 * responses.
 */
export function jsonOf(c: Context, reply: object): Response {
  const { origin } = new URL(c.req.url)
  const text = JSON.stringify(reply, (_, value: unknown) => {
    if (typeof value === 'string' && value.startsWith('/cdn/')) return origin + value
    if (typeof value !== 'object' || Array.isArray(value)) return value
    return value === null ? undefined : withUnknownField(value)
  })
  return c.body(text, 200, { 'content-type': 'application/json' })
}

/** Does not change objects whose keys are data, such as countries or days. */
function withUnknownField(value: object): object {
  const hasFieldNames = Object.keys(value).some((key) => /^[a-z]/.test(key))
  return hasFieldNames ? { ...value, [UNKNOWN_FIELD]: '' } : value
}

let isOrderKept = false

/** Use this for lists in which the app must not expect an order. In tests, the sandbox sends the last element first. */
export const inAnyOrder = <Element>(list: readonly Element[]): Element[] =>
  isOrderKept ? [...list] : list.toReversed()

/** For people who try out the app. They expect the newest order first. */
export function keepOrderOfLists(): void {
  isOrderKept = true
}

/** Refuses a request with an error code and a message. The HTTP status is 200. */
export class RefusedCall extends Error {
  constructor(code: keyof typeof refusals)
  /** Pass translations if the app shows `reason` to users. */
  constructor(code: string, reason: string | Localized)
  constructor(
    readonly code: string,
    private readonly reason: string | Localized = refusals[code as keyof typeof refusals],
  ) {
    super(code)
  }

  messageIn(language: Language): string {
    return typeof this.reason === 'string' ? this.reason : textIn(language, this.reason)
  }
}

export function answerError(error: Error, c: Context): Response {
  if (error instanceof RefusedCall) {
    const message = error.messageIn(requestLanguage(c))
    return jsonOf(c, { status: 'error', message, code: error.code })
  }
  if (error instanceof HTTPException) return error.getResponse()
  console.error(error)
  return c.json({ status: 'error', message: 'Internal server error' }, 500)
}

/** Returns the language in the URL of a request, or else in its headers. */
export function requestLanguage(c: Context): Language {
  return languageOf(c.req.param('language') ?? c.req.query('language') ?? c.req.header('language') ?? 'en')
}

/** Parses the JSON body of a request. Throws HTTP 400 if the body does not match `schema`. */
export async function bodyOf<Output>(c: Context, schema: v.GenericSchema<unknown, Output>): Promise<Output> {
  const text = await c.req.text()
  const result = v.safeParse(schema, text === '' ? undefined : parseJson(text))
  if (result.success) return result.output
  const message = result.issues.map(describe).join('; ')
  // Jest hides the output of `console`.
  process.stderr.write(`The sandbox rejects ${c.req.method} ${c.req.path}: ${message}\n`)
  throw httpError(400, { status: 'error', message })
}

export function httpError(status: 400 | 401 | 403 | 404, body: unknown): HTTPException {
  return new HTTPException(status, { res: Response.json(body, { status }) })
}

function describe(issue: v.BaseIssue<unknown>): string {
  const key = v.getDotPath(issue) ?? 'body'
  return issue.expected === 'never' ? `${key}: unknown key` : `${key}: ${issue.message}`
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
