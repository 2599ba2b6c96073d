import axios from 'axios'
import { wait } from '../core/wait'
import { type Credentials, signedHeaders } from './request_signature'

export interface CloudLogAccess {
  /** Must load short-lived credentials from a server. They must only allow writing to this log. */
  readonly credentials: () => Promise<Credentials>
  readonly address?: string
}

interface LogEvent {
  readonly timestamp: number
  readonly message: string
}

const REGION = 'ap-southeast-1'
const LOG_STREAM = 'error-log'
const DELAY_MS = 200
const TIMEOUT_MS = 10_000
const MAX_ATTEMPTS = 3
const MAX_PENDING_EVENTS = 1000

// Limits of CloudWatch
const MAX_MESSAGE_BYTES = 262_116
const MAX_BATCH_BYTES = 1_048_576
const EXTRA_BYTES_PER_EVENT = 26

const MAX_BYTES_PER_CHARACTER = 3
const MAX_MESSAGE_LENGTH = Math.floor(MAX_MESSAGE_BYTES / MAX_BYTES_PER_CHARACTER)
const sizeOf = ({ message }: LogEvent) => message.length * MAX_BYTES_PER_CHARACTER + EXTRA_BYTES_PER_EVENT

/** Sends messages to Amazon CloudWatch Logs. */
export class CloudLog {
  private pending: LogEvent[] = []
  private isSending = false

  constructor(
    private readonly logGroup: string,
    private readonly access: CloudLogAccess,
  ) {}

  /** Rejects if sending fails. The next call sends the message again. */
  async write(message: string): Promise<void> {
    const timestamp = Date.now()
    for (let start = 0; start < message.length; start += MAX_MESSAGE_LENGTH) {
      this.pending.push({ timestamp, message: message.slice(start, start + MAX_MESSAGE_LENGTH) })
    }
    this.pending = this.pending.slice(-MAX_PENDING_EVENTS)
    if (this.isSending) return
    this.isSending = true
    try {
      while (this.pending.length > 0) await this.sendBatch()
    } finally {
      this.isSending = false
    }
  }

  private async sendBatch(): Promise<void> {
    await wait(DELAY_MS)
    const batch = this.takeBatch()
    for (let attempt = 1; ; attempt += 1) {
      try {
        return await this.put(batch)
      } catch (error) {
        if (attempt === MAX_ATTEMPTS) {
          // Drop invalid messages. They would fail again, and block all later messages.
          const isInvalid = axios.isAxiosError(error) && error.response?.status === 400
          if (!isInvalid) this.pending.unshift(...batch)
          throw error
        }
        await wait(DELAY_MS)
      }
    }
  }

  private takeBatch(): LogEvent[] {
    let size = 0
    const end = this.pending.findIndex((event) => {
      size += sizeOf(event)
      return size > MAX_BATCH_BYTES
    })
    return this.pending.splice(0, end < 0 ? this.pending.length : end)
  }

  private async put(logEvents: readonly LogEvent[]): Promise<void> {
    const address = this.access.address ?? `https://logs.${REGION}.amazonaws.com/`
    const body = JSON.stringify({ logGroupName: this.logGroup, logStreamName: LOG_STREAM, logEvents })
    const headers = signedHeaders(
      { address, body, headers: { 'x-amz-target': 'Logs_20140328.PutLogEvents' }, region: REGION, service: 'logs' },
      await this.access.credentials(),
    )
    await axios.post(address, body, {
      headers: { ...headers, 'Content-Type': 'application/x-amz-json-1.1' },
      timeout: TIMEOUT_MS,
    })
  }
}
