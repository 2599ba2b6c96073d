import { setTimeout as sleep } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { type Context, Hono, type MiddlewareHandler } from 'hono'
import * as v from 'valibot'
import * as areas from './areas'
import { bodyOf } from './replies'
import { type Mail, mails } from './world/mails'
import { resetWorld } from './world/parts'

/*
 * What tests and curious people do to the operator's servers: change the world, make calls fail, look at
 * what arrived.
 */

const fault = v.strictObject({
  /** The calls whose path begins so, such as "/api/users/". */
  path: v.pipe(v.string(), v.startsWith('/')),
  method: v.optional(v.pipe(v.string(), v.toUpperCase())),
  /** Without a status and a body, the call is answered as ever once the delay is over. */
  status: v.optional(v.pipe(v.number(), v.integer(), v.minValue(200), v.maxValue(599))),
  /** A text is sent as it is, whether it is JSON or not; anything else as JSON. */
  body: v.optional(v.unknown()),
  delayMs: v.optional(v.number(), 0),
  /** The connection is cut. */
  drop: v.optional(v.boolean(), false),
  /** The same, but only after the servers have done what was asked. A status or a body replaces their response. */
  loseAnswer: v.optional(v.boolean(), false),
  /** No answer ever comes. */
  hang: v.optional(v.boolean(), false),
  /** How many calls it hits; all of them when left out. */
  times: v.optional(v.pipe(v.number(), v.minValue(1)), Number.POSITIVE_INFINITY),
})
export type Fault = v.InferInput<typeof fault>
type ActiveFault = v.InferOutput<typeof fault> & { readonly released?: Promise<void> }

type Area = (typeof areas)[keyof typeof areas]
type ChangesOf<One> = One extends { changes: infer Changes } ? (changes: Changes) => void : never
/** The changes of all areas in one: what fits every `ChangesOf`. */
type Changes = ChangesOf<Area> extends (changes: infer All) => void ? All : never

/** All that can be changed in the world. A key that no area knows is refused. */
const changes = v.strictObject(
  Object.assign({}, ...Object.values(areas).map((area) => ('changes' in area ? area.changes : {}))) as Changes,
)
export type Change = v.InferInput<typeof changes>

export interface RecordedRequest {
  readonly method: string
  /** Without the query. */
  readonly path: string
  readonly query: Readonly<Record<string, string>>
  /** Names in lower case. */
  readonly headers: Readonly<Record<string, string>>
  /** Read as JSON where it is JSON; of an upload, its parts. */
  readonly body: unknown
}

export class Levers {
  private activeFaults: ActiveFault[] = []
  private recordedRequests: RecordedRequest[] = []
  private pendingCount = 0

  /** Back to the first day. */
  reset(): void {
    resetWorld()
    this.activeFaults = []
    this.recordedRequests = []
  }

  /** The next calls whose path begins so fail, wait, or get this answer. Of several that fit, the newest counts. */
  faults(...wanted: Fault[]): void {
    for (const one of wanted) this.activeFaults.unshift(v.parse(fault, one))
  }

  /**
   * The next calls whose path begins so stay on their way until the returned function releases them. Only then do the
   * servers handle them, or the fault hits.
   */
  hold(path: string, options: Omit<Fault, 'path'> = {}): () => void {
    let release = () => {}
    const released = new Promise<void>((resolve) => {
      release = resolve
    })
    this.activeFaults.unshift({ ...v.parse(fault, { ...options, path }), released })
    return release
  }

  /** All calls are answered as ever again. */
  clearFaults(): void {
    this.activeFaults = []
  }

  /** The world is another one from now on. */
  state(wanted: Change): void {
    for (const apply of Object.values(v.parse(changes, wanted))) apply?.()
  }

  /** What arrived since the last reset, in order; only calls whose path begins so, when one is given. */
  requests(path = '/'): RecordedRequest[] {
    return this.recordedRequests.filter((request) => request.path.startsWith(path))
  }

  /** The mails that were sent since the last reset, in order. */
  get outbox(): readonly Mail[] {
    return mails.outbox
  }

  /** How many requests are being answered. Those that are held, or never get an answer, do not count. */
  get pendingRequests(): number {
    return this.pendingCount
  }

  /** Stands before all calls of the app. */
  readonly intercept: MiddlewareHandler<{ Bindings: HttpBindings }> = async (c, next) => {
    this.pendingCount += 1
    try {
      return await this.answer(c, next)
    } finally {
      this.pendingCount -= 1
    }
  }

  private readonly answer: MiddlewareHandler<{ Bindings: HttpBindings }> = async (c, next) => {
    this.recordedRequests.push(await record(c))
    const hit = this.activeFaults.find(
      ({ path, method = c.req.method }) => c.req.path.startsWith(path) && method === c.req.method,
    )
    if (!hit) return next()
    hit.times -= 1
    if (hit.times === 0) this.activeFaults = this.activeFaults.filter((other) => other !== hit)

    if (hit.released) {
      this.pendingCount -= 1
      await hit.released
      this.pendingCount += 1
    }
    await sleep(hit.delayMs, undefined, { ref: false })
    if (hit.loseAnswer) await next()
    if (hit.hang) return this.neverAnswer()
    const isReplaced = hit.status !== undefined || hit.body !== undefined
    if (hit.drop || (hit.loseAnswer && !isReplaced)) {
      c.env.incoming.socket.destroy()
      return this.neverAnswer()
    }
    if (!isReplaced) return next()
    const response = responseOf(hit)
    // After `next`, Hono ignores what is returned.
    if (hit.loseAnswer) c.res = response
    return response
  }

  private neverAnswer(): Promise<never> {
    this.pendingCount -= 1
    return new Promise(() => {})
  }

  /** The same levers over HTTP. */
  readonly routes = new Hono()
    .post('/sandbox/reset', (c) => {
      this.reset()
      return c.body(null, 204)
    })
    .post('/sandbox/faults', async (c) => {
      this.activeFaults.unshift(await bodyOf(c, fault))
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
