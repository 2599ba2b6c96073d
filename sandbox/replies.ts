import type { Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import * as v from 'valibot'
import { type Localized, textIn } from './data/localized'
import { refusals } from './data/refusals'

/** The envelope in which nearly every answer comes. Paths of files in the data are sent as full addresses. */
export function success(c: Context, data: unknown = null, beside: { message?: string; [key: string]: unknown } = {}) {
  const { origin } = new URL(c.req.url)
  const reply = JSON.stringify({ status: 'success', data, message: null, code: null, ...beside }, (_, value) =>
    typeof value === 'string' && value.startsWith('/cdn/') ? origin + value : value,
  )
  return c.body(reply, 200, { 'content-type': 'application/json' })
}

/** Thrown by a call that was understood and is refused: HTTP 200 with a reason that the app shows. */
export class RefusedCall extends Error {
  constructor(code: keyof typeof refusals)
  /** English alone will do where the app knows the text, or where no customer comes to read it. */
  constructor(code: string, reason: string | Localized)
  constructor(
    readonly code: string,
    private readonly reason: string | Localized = refusals[code as keyof typeof refusals],
  ) {
    super(code)
  }

  messageIn(language: string | undefined): string {
    return typeof this.reason === 'string' ? this.reason : textIn(language, this.reason)
  }
}

/** What every call answers when its work ends in an error. */
export function answerError(error: Error, c: Context): Response {
  if (error instanceof RefusedCall) {
    const message = error.messageIn(c.req.header('language'))
    return c.json({ status: 'error', data: null, message, code: error.code })
  }
  if (error instanceof HTTPException) return error.getResponse()
  console.error(error)
  return c.json({ status: 'error', message: 'Internal server error' }, 500)
}

/** The JSON body of a call; one of another shape is a fault of the app and gets HTTP 400. */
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
  return issue.expected === 'never' ? `${key} is no known key` : `${key}: ${issue.message}`
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
