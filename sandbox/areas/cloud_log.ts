import { createHash, createHmac } from 'node:crypto'
import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { bodyOf, httpError } from '../replies'

export const cloudLogCredentials = {
  accessKeyId: 'SANDBOXACCESSKEY',
  secretAccessKey: 'secret-of-the-sandbox',
  sessionToken: 'session-of-the-sandbox',
}

const events = v.pipe(v.array(v.object({ timestamp: v.number(), message: v.string() })), v.minLength(1))
const batch = v.object({ logGroupName: v.string(), logStreamName: v.string(), logEvents: events })

/** Imitates Amazon CloudWatch Logs, to which the app sends its log. */
export const calls = new Hono().post('/cloud-log', async (c) => {
  await checkSignature(c)
  if (c.req.header('x-amz-target') !== 'Logs_20140328.PutLogEvents') {
    throw httpError(400, { __type: 'UnknownOperationException' })
  }
  await bodyOf(c, batch)
  return c.json({ nextSequenceToken: null })
})

async function checkSignature(c: Context): Promise<void> {
  const { accessKeyId, secretAccessKey, sessionToken } = cloudLogCredentials
  const [, key, scope = '', names = '', signature] =
    /^AWS4-HMAC-SHA256 Credential=([^/]+)\/([^,]+), SignedHeaders=([^,]+), Signature=([0-9a-f]{64})$/.exec(
      c.req.header('authorization') ?? '',
    ) ?? []
  const headers = names.split(';').map((name) => `${name}:${c.req.header(name)?.trim()}\n`)
  const request = ['POST', c.req.path, '', headers.join(''), names, sha256(await c.req.text())].join('\n')
  const text = ['AWS4-HMAC-SHA256', c.req.header('x-amz-date'), scope, sha256(request)].join('\n')
  const signingKey = scope
    .split('/')
    .reduce<string | Buffer>((secret, part) => hmac(secret, part), `AWS4${secretAccessKey}`)
  const isKnown = key === accessKeyId && c.req.header('x-amz-security-token') === sessionToken
  if (!isKnown || hmac(signingKey, text).toString('hex') !== signature) {
    throw httpError(400, { __type: 'InvalidSignatureException', message: 'The signature does not match.' })
  }
}

const sha256 = (text: string): string => createHash('sha256').update(text).digest('hex')
const hmac = (key: string | Buffer, text: string): Buffer => createHmac('sha256', key).update(text).digest()
