import axios, { type AxiosResponse } from 'axios'
import type { Language } from '../core/language'
import { preferredLocales } from '../platform/device'
import { isInternetReachable } from '../platform/network'
import { AppConfig, build } from '../session/build_settings'
import { sessionEndListeners } from '../session/session_end'
import { userRepository } from '../session/user_repository'
import { attempt, logError } from '../telemetry/error_log'
import { redactUrl } from '../telemetry/redact_url'
import { ApiError, sessionEndOf } from './api_error'
import { asRefusal, Refusal } from './load_and_send'
import { loggableFields } from './loggable_fields'
import type { Path } from './path'

interface RequestOptions {
  readonly query?: Readonly<Record<string, string | number | boolean | null | undefined>>
  readonly headers?: Readonly<Record<string, string>>
  /** Sets a longer timeout, for payments and uploads. */
  readonly isSlow?: boolean
  readonly signal?: AbortSignal
  /** Set this for password checks. A wrong password must not end the session. */
  readonly isPasswordCheck?: boolean
  /** Set this if the messages in HTTP errors are not meant for the user. */
  readonly ignoresErrorBody?: boolean
}

type Method = 'GET' | 'POST' | 'PATCH'

const TIMEOUT_MS = 30_000
export const SLOW_TIMEOUT_MS = 120_000

/**
 * Sends requests to the server. Never add automatic retries: the request can be a payment. For the same reason, don't
 * use `fetch`: on Android, it repeats requests after a lost connection. `SingleRequestPackage` prevents this for Axios.
 */
export class DioVelmorClient {
  /** If null, the client uses the language of the app. */
  language: Language | null = null
  /** If null, the client uses the access token of the current session. */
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

  /** If the server rejects a request with an HTTP error, returns the reason like that of other rejections. */
  private async call(
    method: Method,
    path: string | Path,
    data: unknown,
    options: RequestOptions = {},
  ): Promise<unknown> {
    const url = axios.getUri({ url: addressOf(this.baseUrl, String(path)), params: options.query })
    const endpoint = redactUrl(typeof path === 'string' ? path : path.pattern)
    // Create this error before the first `await`, so that its stack trace shows the caller.
    const callSite = new Error()
    const report = (outcome: string) => {
      void logError(`${method} ${endpoint}, ${outcome}`, callSite.stack?.split('\n').slice(2).join('\n'), endpoint)
    }

    const requestUser = this.token ? null : currentUser()
    let reply: AxiosResponse<unknown>
    try {
      reply = await axios.request({
        method,
        url,
        data,
        headers: headersFor(url, data, options, this),
        signal: options.signal,
        timeout: options.isSlow ? SLOW_TIMEOUT_MS : TIMEOUT_MS,
        // Removes these headers if the server redirects to another host. React Native ignores this option.
        sensitiveHeaders: ['x-access-token', 'profile-id'],
        validateStatus: () => true,
      })
    } catch (error) {
      const kind = axios.isAxiosError(error) && error.request ? 'connection' : 'other'
      const message = error instanceof Error ? error.message : String(error)
      if (kind === 'other') report(`not sent: ${error instanceof Error ? error.name : typeof error}`)
      else if (method !== 'GET' && !options.signal?.aborted) {
        void attempt(async () => {
          if (await isInternetReachable()) report(`no response: ${axios.isAxiosError(error) && error.code}`)
        })
      }
      throw new ApiError(kind, message)
    }

    const { status, data: body } = reply
    if (status < 200 || status > 299) {
      if (method !== 'GET') report(`HTTP ${status}, response=${loggableFields(body)}`)
      const errorBody = options.ignoresErrorBody ? undefined : body
      const error = new ApiError('status', `${method} ${endpoint} failed with HTTP ${status}`, status, errorBody)
      const sessionEnd = options.isPasswordCheck ? null : sessionEndOf(error)
      const isCurrentSession = isOwnServer(url) && requestUser !== null && requestUser === currentUser()
      if (sessionEnd && isCurrentSession) sessionEndListeners.notify(sessionEnd)
      const refusal = asRefusal(error)
      if (sessionEnd || !(refusal instanceof Refusal)) throw error
      return { status: 'error', message: refusal.message, code: refusal.code }
    }
    if (body === '' || body === null) return null
    if (!isJsonObject(body)) {
      report(`response=${loggableFields(body)}`)
      throw new ApiError('format', 'Unable to process the data', status)
    }
    const isSuccess = body.status == null || body.status === 'success' || (method === 'GET' && body.status === 'NORMAL')
    if (!isSuccess) report(`response=${loggableFields(body)}`)
    return body
  }
}

function addressOf(baseUrl: string, path: string): string {
  return /^https?:/i.test(path) ? path : `${baseUrl}/${path}`.replace(/([^:])\/{2,}/g, '$1/')
}

function headersFor(url: string, data: unknown, options: RequestOptions, client: DioVelmorClient) {
  const user = userRepository
  const headers = {
    // For uploads, the platform sets this header.
    'Content-Type': data instanceof FormData ? null : 'application/json; charset=UTF-8',
    ...(isOwnServer(url) && {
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

/** Requests to other servers must not contain the user's token. */
function isOwnServer(url: string): boolean {
  const { BASE_URL, BASE_API_URL } = build()
  const { origin } = new URL(url)
  return [BASE_URL, BASE_API_URL].some((ownUrl) => new URL(ownUrl).origin === origin)
}

function currentUser(): string | null {
  const token = userRepository.getToken()
  return token && `${token} ${userRepository.profileId}`
}

function isJsonObject(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
