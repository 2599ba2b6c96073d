import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

export interface Credentials {
  readonly accessKeyId: string
  readonly secretAccessKey: string
  readonly sessionToken?: string
}

interface PostRequest {
  /** Must not have a query. */
  readonly address: string
  readonly body: string
  /** The names must be in lower case. */
  readonly headers: Readonly<Record<string, string>>
  readonly region: string
  readonly service: string
}

/** Signs a request with AWS Signature Version 4. */
export function signedHeaders(
  { address, body, headers, region, service }: PostRequest,
  { accessKeyId, secretAccessKey, sessionToken }: Credentials,
  now = new Date(),
): Record<string, string> {
  const { host, pathname } = new URL(address)
  const time = now.toISOString().replace(/[-:]|\.\d+/g, '')
  const day = time.slice(0, 8)
  const sentHeaders = { ...headers, 'x-amz-date': time, ...(sessionToken && { 'x-amz-security-token': sessionToken }) }

  const entries = Object.entries({ ...sentHeaders, host }).sort(([a], [b]) => (a < b ? -1 : 1))
  const names = entries.map(([name]) => name).join(';')
  const request = ['POST', pathname, '', ...entries.map((header) => header.join(':')), '', names, hash(body)].join('\n')

  const scope = [day, region, service, 'aws4_request']
  const key = scope.reduce(
    (secret, part) => hmac(sha256, secret, utf8ToBytes(part)),
    utf8ToBytes(`AWS4${secretAccessKey}`),
  )
  const text = ['AWS4-HMAC-SHA256', time, scope.join('/'), hash(request)].join('\n')
  const signature = bytesToHex(hmac(sha256, key, utf8ToBytes(text)))
  return {
    ...sentHeaders,
    authorization: `AWS4-HMAC-SHA256 Credential=${accessKeyId}/${scope.join('/')}, SignedHeaders=${names}, Signature=${signature}`,
  }
}

const hash = (text: string): string => bytesToHex(sha256(utf8ToBytes(text)))
