import { setTimeout as sleep } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { type Context, Hono, type MiddlewareHandler } from 'hono'
import * as v from 'valibot'
import * as areas from './areas'
import { bodyOf } from './replies'
import { type Mail, mails } from './world/mails'
import { resetAllState } from './world/resettable_state'

/*
 * Tests and developers use `Controls` to change the server's data, to make requests fail, and to read the received
 * requests.
 */

const faultSchema = v.strictObject({
  /** Affects all requests whose path starts with this text, such as "/api/users/". */
  path: v.pipe(v.string(), v.startsWith('/')),
  method: v.optional(v.pipe(v.string(), v.toUpperCase())),
  status: v.optional(v.pipe(v.number(), v.integer(), v.minValue(200), v.maxValue(599))),
  /** Strings are sent unchanged, all other values as JSON. */
  body: v.optional(v.unknown()),
  delayMs: v.optional(v.number(), 0),
  /** Closes the connection instead of handling the request. */
  drop: v.optional(v.boolean(), false),
  /** Handles the request, but does not send the real response to the app. */
  loseResponse: v.optional(v.boolean(), false),
  /** Keeps the connection open, but never responds. */
  hang: v.optional(v.boolean(), false),
  /** Number of requests to handle normally before the fault applies. */
  skip: v.optional(v.number(), 0),
  /** Number of requests to which the fault applies. Defaults to all. */
  times: v.optional(v.pipe(v.number(), v.minValue(1)), Number.POSITIVE_INFINITY),
})
export type Fault = v.InferInput<typeof faultSchema>
type ActiveFault = v.InferOutput<typeof faultSchema> & { readonly released?: Promise<void> }

type Area = (typeof areas)[keyof typeof areas]
type ChangesOf<AnyArea> = AnyArea extends { changes: infer Changes } ? (changes: Changes) => void : never
/** Combines the `changes` of all areas into one type. */
type Changes = ChangesOf<Area> extends (changes: infer All) => void ? All : never

const changes = v.strictObject(
  Object.assign({}, ...Object.values(areas).map((area) => ('changes' in area ? area.changes : {}))) as Changes,
)
export type Change = v.InferInput<typeof changes>

export interface RecordedRequest {
  readonly method: string
  readonly path: string
  readonly query: Readonly<Record<string, string>>
  /** Header names are in lower case. */
  readonly headers: Readonly<Record<string, string>>
  /** Parsed JSON, the fields of a multipart form, or plain text. */
  readonly body: unknown
}

export class Controls {
  private activeFaults: ActiveFault[] = []
  private recordedRequests: RecordedRequest[] = []
  private pendingCount = 0

  reset(): void {
    resetAllState()
    this.activeFaults = []
    this.recordedRequests = []
  }

  /** If several faults match a request, the newest fault applies. */
  addFaults(...faults: Fault[]): void {
    for (const fault of faults) this.activeFaults.unshift(v.parse(faultSchema, fault))
  }

  /** Delays requests to `path` until the test calls the returned function. */
  hold(path: string, options: Omit<Fault, 'path'> = {}): () => void {
    let release = () => {}
    const released = new Promise<void>((resolve) => {
      release = resolve
    })
    this.activeFaults.unshift({ ...v.parse(faultSchema, { ...options, path }), released })
    return release
  }

  clearFaults(): void {
    this.activeFaults = []
  }

  /** Changes the data of the sandbox. The files in `areas/` define the possible `changes`. */
  changeState(change: Change): void {
    for (const apply of Object.values(v.parse(changes, change))) apply?.()
  }

  /** Requests since the last reset, oldest first. */
  requests(path = '/'): RecordedRequest[] {
    return this.recordedRequests.filter((request) => request.path.startsWith(path))
  }

  get outbox(): readonly Mail[] {
    return mails.outbox
  }

  /** Number of requests in progress. Requests that wait for `hold` or never get a response do not count. */
  get pendingRequests(): number {
    return this.pendingCount
  }

  readonly intercept: MiddlewareHandler<{ Bindings: HttpBindings }> = async (c, next) => {
    this.pendingCount += 1
    try {
      return await this.respond(c, next)
    } finally {
      this.pendingCount -= 1
    }
  }

  private readonly respond: MiddlewareHandler<{ Bindings: HttpBindings }> = async (c, next) => {
    this.recordedRequests.push(await record(c))
    const match = this.activeFaults.find(
      ({ path, method = c.req.method }) => c.req.path.startsWith(path) && method === c.req.method,
    )
    if (!match) return next()
    if (match.skip > 0) {
      match.skip -= 1
      return next()
    }
    match.times -= 1
    if (match.times === 0) this.activeFaults = this.activeFaults.filter((other) => other !== match)

    if (match.released) {
      this.pendingCount -= 1
      await match.released
      this.pendingCount += 1
    }
    await sleep(match.delayMs, undefined, { ref: false })
    if (match.loseResponse) await next()
    if (match.hang) return this.neverRespond()
    const isReplaced = match.status !== undefined || match.body !== undefined
    if (match.drop || (match.loseResponse && !isReplaced)) {
      c.env.incoming.socket.destroy()
      return this.neverRespond()
    }
    if (!isReplaced) return next()
    c.res = responseOf(match)
  }

  private neverRespond(): Promise<never> {
    this.pendingCount -= 1
    return new Promise(() => {})
  }

  readonly routes = new Hono()
    .post('/sandbox/reset', (c) => {
      this.reset()
      return c.body(null, 204)
    })
    .post('/sandbox/faults', async (c) => {
      this.activeFaults.unshift(await bodyOf(c, faultSchema))
      return c.body(null, 204)
    })
    .get('/sandbox/requests', (c) => c.json(this.requests(c.req.query('path'))))
    .get('/sandbox/outbox', (c) => c.json(this.outbox))
    .patch('/sandbox/state', async (c) => {
      for (const apply of Object.values(await bodyOf(c, changes))) apply?.()
      return c.body(null, 204)
    })
}

function responseOf({ status = 200, body }: ActiveFault): Response {
  if (typeof body === 'string') return new Response(body || null, { status })
  return Response.json(body ?? (status === 401 ? { auth: false, message: 'Unauthorized' } : {}), { status })
}

async function record(c: Context): Promise<RecordedRequest> {
  const { method, path } = c.req
  return { method, path, query: c.req.query(), headers: c.req.header(), body: await readBody(c) }
}

async function readBody(c: Context): Promise<unknown> {
  if (c.req.header('content-type')?.startsWith('multipart/')) {
    return Object.fromEntries(
      Object.entries(await c.req.parseBody()).map(([name, part]) => [
        name,
        part instanceof File ? { name: part.name, type: part.type, size: part.size } : part,
      ]),
    )
  }
  const text = await c.req.text()
  try {
    return text === '' ? null : JSON.parse(text)
  } catch {
    return text
  }
}
