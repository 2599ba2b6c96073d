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
  const { origin } = new URL(c.req.url)
  const toFullUrl = (_key: string, value: unknown) =>
    typeof value === 'string' && value.startsWith('/cdn/') ? origin + value : value
  const reply = { status: 'success', data, message: null, code: null, ...extraFields }
  return c.body(JSON.stringify(reply, toFullUrl), 200, { 'content-type': 'application/json' })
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
    return c.json({ status: 'error', data: null, message, code: error.code })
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
  throw httpError(400, { status: 'error', message: result.issues.map(describe).join('; ') })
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
