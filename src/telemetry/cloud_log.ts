import axios from 'axios'
import { wait } from '../core/wait'
import { type Credentials, signedHeaders } from './request_signature'

export interface CloudLogAccess {
  /** Short-lived, and good for writing to this one log only. */
  readonly credentials: () => Promise<Credentials>
  /** Where the log service answers, when not in its own region. */
  readonly address?: string
}

interface LogEvent {
  readonly timestamp: number
  readonly message: string
}

const REGION = 'ap-southeast-1'
const LOG_STREAM = 'error-log'
const PAUSE = 200
const TIME_LIMIT = 10_000
const ATTEMPTS = 3
const MOST_WAITING = 1000

// The service counts bytes, three at most for each unit of a text, and 26 more for each event.
const LONGEST_MESSAGE = Math.floor(262_116 / 3)
const LARGEST_BATCH = 1_048_576
const sizeOf = ({ message }: LogEvent) => message.length * 3 + 26

/** Writes to one log group of Amazon CloudWatch Logs, in batches. */
export class CloudLog {
  private waiting: LogEvent[] = []
  private isSending = false

  constructor(
    private readonly logGroup: string,
    private readonly access: CloudLogAccess,
  ) {}

  /** Throws when the log can't be reached; the message then goes with the next one. */
  async write(message: string): Promise<void> {
    const timestamp = Date.now()
    for (let start = 0; start < message.length; start += LONGEST_MESSAGE) {
      this.waiting.push({ timestamp, message: message.slice(start, start + LONGEST_MESSAGE) })
    }
    this.waiting = this.waiting.slice(-MOST_WAITING)
    if (this.isSending) return
    this.isSending = true
    try {
      while (this.waiting.length > 0) await this.sendBatch()
    } finally {
      this.isSending = false
    }
  }

  private async sendBatch(): Promise<void> {
    await wait(PAUSE)
    const batch = this.takeBatch()
    for (let attempt = 1; ; attempt += 1) {
      try {
        return await this.put(batch)
      } catch (error) {
        if (attempt === ATTEMPTS) {
          // What was refused would be refused again, and hold up all that follows.
          const isRefused = axios.isAxiosError(error) && error.response?.status === 400
          if (!isRefused) this.waiting.unshift(...batch)
          throw error
        }
        await wait(PAUSE)
      }
    }
  }

  private takeBatch(): LogEvent[] {
    let size = 0
    const end = this.waiting.findIndex((event) => {
      size += sizeOf(event)
      return size > LARGEST_BATCH
    })
    return this.waiting.splice(0, end < 0 ? this.waiting.length : end)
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
      timeout: TIME_LIMIT,
    })
  }
}
