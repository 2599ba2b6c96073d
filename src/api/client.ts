import axios, { type AxiosResponse } from 'axios'
import { preferredLocales } from '../platform/device'
import { AppConfig, build } from '../session/build_settings'
import { sessionEndListeners } from '../session/session_end'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'
import { publicPartOf } from '../telemetry/public_address'
import { ApiError, sessionEndOf } from './api_error'
import { harmlessFields } from './harmless_fields'
import type { Path } from './path'

interface RequestOptions {
  readonly query?: Readonly<Record<string, string | number | boolean | null | undefined>>
  readonly headers?: Readonly<Record<string, string>>
  /** Payments and uploads may take longer. */
  readonly isSlow?: boolean
  /** Ends the call when nobody waits for it any more. */
  readonly signal?: AbortSignal
  /** A refusal is meant for the password that is sent, and not for the session. */
  readonly isPasswordCheck?: boolean
}

type Method = 'GET' | 'POST' | 'PATCH'

/** For the whole call: phones and browsers can't limit the connecting apart. */
const TIME_LIMIT = 30_000
const SLOW_TIME_LIMIT = 120_000

/**
 * Every call to the operator's servers. It answers with the JSON object of the reply, whatever its "status"
 * says, and throws an `ApiError` where there is none. Nothing is repeated: a payment may have gone through.
 */
export class DioVelmorClient {
  /** Sent in place of the language that the user chose. */
  language: string | null = null
  /** Speaks for somebody whose session has not begun yet: with the token that a sign-in has just brought. */
  token: string | null = null

  constructor(private readonly baseUrl: string = build().BASE_API_URL) {}

  get(path: string | Path, options?: RequestOptions): Promise<unknown> {
    return this.call('GET', path, undefined, options)
  }

  post(path: string | Path, data?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.call('POST', path, data, options)
  }

  patch(path: string | Path, data: unknown, options?: RequestOptions): Promise<unknown> {
    return this.call('PATCH', path, data, options)
  }

  private async call(
    method: Method,
    path: string | Path,
    data: unknown,
    options: RequestOptions = {},
  ): Promise<unknown> {
    const url = axios.getUri({ url: addressOf(this.baseUrl, String(path)), params: options.query })
    const name = publicPartOf(typeof path === 'string' ? path : path.pattern)
    const start = new Error()
    const report = (outcome: string) => {
      void logError(`${method} ${name}, ${outcome}`, start.stack?.split('\n').slice(2).join('\n'), name)
    }

    const caller = this.token ? null : whoIsHere()
    let reply: AxiosResponse<unknown>
    try {
      reply = await axios.request({
        method,
        url,
        data,
        headers: headersFor(url, data, options, this),
        signal: options.signal,
        timeout: options.isSlow ? SLOW_TIME_LIMIT : TIME_LIMIT,
        // Kept from other hosts after a redirect, where the app and not the platform follows it.
        sensitiveHeaders: ['x-access-token', 'profile-id'],
        validateStatus: () => true,
      })
    } catch (error) {
      const kind = axios.isAxiosError(error) && error.request ? 'connection' : 'other'
      const message = error instanceof Error ? error.message : String(error)
      if (kind === 'other') report(`not sent: ${error instanceof Error ? error.name : typeof error}`)
      throw new ApiError(kind, message)
    }

    const { status, data: body } = reply
    if (status < 200 || status > 299) {
      if (method !== 'GET') report(`HTTP ${status}, response=${harmlessFields(body)}`)
      const message = `${method} ${name} was answered with HTTP ${status}`
      const refusal = new ApiError('status', message, status, body)
      const end = options.isPasswordCheck ? null : sessionEndOf(refusal)
      if (end && isOperatorAddress(url) && caller && caller === whoIsHere()) sessionEndListeners.tell(end)
      throw refusal
    }
    if (body === '' || body === null) return null
    if (!isJsonObject(body)) {
      report(`response=${harmlessFields(body)}`)
      throw new ApiError('format', 'Unable to process the data', status)
    }
    const isGood = body.status == null || body.status === 'success' || (method === 'GET' && body.status === 'NORMAL')
    if (!isGood) report(`response=${harmlessFields(body)}`)
    return body
  }
}

function addressOf(baseUrl: string, path: string): string {
  return /^https?:/i.test(path) ? path : `${baseUrl}/${path}`.replace(/([^:])\/{2,}/g, '$1/')
}

/** Read anew for each call, so that a change of profile, language or token holds from the next one on. */
function headersFor(url: string, data: unknown, options: RequestOptions, client: DioVelmorClient) {
  const user = userRepository
  const headers = {
    // The platform itself names the type of an upload, with the boundary of its parts.
    'Content-Type': data instanceof FormData ? null : 'application/json; charset=UTF-8',
    ...(isOperatorAddress(url) && {
      'profile-id': client.token ? null : user.profileId,
      'x-access-token': client.token ?? user.getToken(),
    }),
    ...options.headers,
    'app-version': user.appVersion,
    'app-name': AppConfig.appName,
    'device-model': user.deviceModel,
    'device-os': user.deviceOs,
    language: client.language ?? user.locale,
    'app-locale': preferredLocales()[0]?.replaceAll('-', '_'),
    'user-country': user.country,
    'device-region': user.deviceRegion,
  }
  return Object.fromEntries(Object.entries(headers).flatMap(([name, value]) => (value == null ? [] : [[name, value]])))
}

/** Only the member's site and API learn who is asking. */
function isOperatorAddress(url: string): boolean {
  const { BASE_URL, BASE_API_URL } = build()
  const { origin } = new URL(url)
  return [BASE_URL, BASE_API_URL].some((operator) => new URL(operator).origin === origin)
}

/** A refusal that arrives after a log-out, or a change of the profile, is not meant for who comes next. */
function whoIsHere(): string | null {
  const token = userRepository.getToken()
  return token && `${token} ${userRepository.profileId}`
}

function isJsonObject(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
