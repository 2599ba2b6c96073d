import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { useSandbox } from '../../sandbox/test_helpers'
import { phone } from '../platform/phone'
import { build, installBuildSettings } from '../session/build_settings'
import { type SessionEnd, sessionEndListeners } from '../session/session_end'
import { userRepository } from '../session/user_repository'
import { attempt } from '../telemetry/error_log'
import type { ApiError } from './api_error'
import { DioVelmorClient } from './client'
import { path } from './path'

const sandbox = useSandbox()

beforeEach(async () => {
  phone.crashReports.length = 0
  await userRepository.beginSession({ token: 'member-token', publicAccountToken: 'guest-token', profileId: 7 })
})

const respondWith = (body: unknown, status = 200) => sandbox.addFaults({ path: '/', body, status, times: 9 })
const lastRequest = () => sandbox.requests().at(-1)
const errorOf = (call: Promise<unknown>): Promise<ApiError> =>
  call.then(
    () => Promise.reject(new Error('The request succeeded')),
    (error) => error,
  )

describe('request headers', () => {
  beforeEach(() => respondWith({}))

  test('describe the app, the device and the user', async () => {
    userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
    userRepository.deviceRegion = 'SG'
    await new DioVelmorClient().post('users/features', { profileId: 7 })
    expect(lastRequest()).toMatchObject({
      method: 'POST',
      path: '/api/users/features',
      body: { profileId: 7 },
      headers: {
        'content-type': 'application/json; charset=UTF-8',
        'app-version': '1.0.0',
        'app-name': 'dna',
        'device-model': 'Android,Pixel 7',
        'device-os': 'android',
        'profile-id': '7',
        language: 'en',
        'app-locale': 'en_US',
        'user-country': 'TH',
        'device-region': 'SG',
        'x-access-token': 'member-token',
      },
    })
  })

  test('omit unknown values and include headers from the caller', async () => {
    await userRepository.endSession()
    const client = new DioVelmorClient()
    client.language = 'th'
    await client.get('users/account', { headers: { 'profile-id': '8' } })
    expect(lastRequest()?.headers).toMatchObject({ language: 'th', 'profile-id': '8' })
    expect(lastRequest()?.headers).not.toHaveProperty('x-access-token')
  })

  test('contain the token of the client instead of the token and profile of the session', async () => {
    const client = new DioVelmorClient()
    client.token = 'new-token'
    await client.get('users/account')
    expect(lastRequest()?.headers).toMatchObject({ 'x-access-token': 'new-token' })
    expect(lastRequest()?.headers).not.toHaveProperty('profile-id')
  })

  test('contain neither the token nor the profile ID for other hosts', async () => {
    const redirecting = createServer((_, reply) => reply.writeHead(302, { Location: `${sandbox.url}/moved` }).end())
    await new Promise<void>((resolve) => redirecting.listen(0, '127.0.0.1', resolve))
    const companySite = `http://127.0.0.1:${(redirecting.address() as AddressInfo).port}`
    const settings = build()
    installBuildSettings({ ...settings, BASE_URL: companySite, BASE_API_URL: `${companySite}/api/` })
    try {
      await new DioVelmorClient().get(`${sandbox.url}/status/`)
      await new DioVelmorClient().get('users/account')
    } finally {
      installBuildSettings(settings)
      redirecting.close()
    }
    expect(sandbox.requests().map(({ path }) => path)).toEqual(['/status/', '/moved'])
    for (const { headers } of sandbox.requests()) {
      expect(headers).toMatchObject({ 'app-name': 'dna' })
      expect(headers).not.toHaveProperty('x-access-token')
      expect(headers).not.toHaveProperty('profile-id')
    }
  })
})

describe('responses', () => {
  test.each<['get' | 'post' | 'patch', unknown, 'logged' | 'not logged']>([
    ['get', { status: 'NORMAL' }, 'not logged'],
    ['post', { status: 'NORMAL' }, 'logged'],
    ['post', { status: 'success', data: [1] }, 'not logged'],
    ['get', { ethnicity: [] }, 'not logged'],
    ['get', { status: 'error', message: 'No such kit' }, 'logged'],
    ['patch', { status: 'error' }, 'logged'],
  ])('to %s requests: %j is %s as an error', async (method, body, logged) => {
    respondWith(body)
    expect(await new DioVelmorClient()[method]('//users/kits', {})).toEqual(body)
    expect(lastRequest()?.path).toBe('/api/users/kits')
    expect(phone.crashReports).toHaveLength(logged === 'logged' ? 1 : 0)
  })

  test('can be empty', async () => {
    respondWith('')
    expect(await new DioVelmorClient().get('users/logout')).toBeNull()
  })

  test('are returned for uploads, too', async () => {
    respondWith({ link: 'photo.jpg' })
    const form = new FormData()
    form.append('file', new Blob(['…'], { type: 'image/jpeg' }), 'photo.jpg')
    expect(await new DioVelmorClient().post('users/photo', form, { isSlow: true })).toEqual({ link: 'photo.jpg' })
    expect(lastRequest()?.body).toMatchObject({ file: { name: 'photo.jpg', type: 'image/jpeg' } })
  })
})

test.each([
  [400, { message: 'Sold out' }, true],
  [404, { status: 'error', code: 'NOT_FOUND' }, true],
  [400, {}, false],
  [401, { message: 'Sign in again' }, false],
  [403, { message: 'Your account is closed' }, false],
  [408, { message: 'Too slow' }, false],
  [429, { message: 'Too many requests' }, false],
  [500, { status: 'error', message: 'Out of memory' }, false],
])('HTTP %i with the body %j is a rejection with a reason: %s', async (status, body, isRejection) => {
  respondWith(body, status)
  const response = new DioVelmorClient().post('coupons', {})
  if (isRejection) expect(await response).toMatchObject({ ...body, status: 'error' })
  else expect(await errorOf(response)).toMatchObject({ kind: 'status', status })
})

describe('errors', () => {
  test.each<[string, object, Partial<ApiError>]>([
    ['an HTTP error', { status: 400, body: { auth: false } }, { kind: 'status', status: 400, body: { auth: false } }],
    ['HTML instead of JSON', { body: '<html>Welcome to this café</html>' }, { kind: 'format' }],
    ['a JSON list', { body: [] }, { kind: 'format' }],
    ['a lost connection', { drop: true }, { kind: 'connection' }],
  ])('have the right kind after %s', async (_, fault, expected) => {
    sandbox.addFaults({ path: '/api/users/account', times: 1, ...fault })
    expect(await errorOf(new DioVelmorClient().get('users/account'))).toMatchObject(expected)
  })

  test('end the session only if the request belongs to it', async () => {
    const ends: SessionEnd[] = []
    const stop = sessionEndListeners.add((end) => ends.push(end))
    const client = new DioVelmorClient()
    respondWith({ auth: false }, 401)
    await errorOf(client.post('users/account', {}))
    respondWith({ message: 'Your account is closed.' }, 403)
    await errorOf(client.get('users/account'))
    respondWith({ message: 'Sold out' }, 400)
    await client.get('users/account')
    const expected = [{ cause: 'tokenRefused' }, { cause: 'profileClosed', message: 'Your account is closed.' }]
    expect(ends).toEqual(expected)

    respondWith({ auth: false }, 401)
    await errorOf(client.get(`${sandbox.url.replace('127.0.0.1', 'localhost')}/status/`))
    const clientWithToken = new DioVelmorClient()
    clientWithToken.token = 'token-from-an-email'
    await errorOf(clientWithToken.get('users/account'))
    const lateError = errorOf(client.get('users/logout'))
    await userRepository.endSession()
    await lateError
    await errorOf(client.get('campaign'))
    expect(sandbox.requests()).toHaveLength(7)
    expect(ends).toEqual(expected)
    stop()
  })
})

describe('the error log', () => {
  test('contains the endpoint, the outcome and the stack trace of the caller', async () => {
    respondWith({ status: 'error', code: 'TAKEN', message: 'ann@velmor.example is taken' })
    await new DioVelmorClient().patch(path`care/register-data/${'secret'}`, { name: 'Ann' }, { query: { token: 'x' } })
    const [report] = phone.crashReports
    expect(report?.error).toBe('Exception: PATCH care/register-data/*, response={"status":"error","code":"TAKEN"}')
    expect(report?.stackTrace).toContain('client.test.ts')
  })

  test('contains a failed or unanswered POST once, but no failed GET and no errors while the phone is offline', async () => {
    respondWith({ status: 'error', code: 'TAKEN', message: 'ann@velmor.example is taken' }, 500)
    await errorOf(new DioVelmorClient().get('users/account'))
    expect(phone.crashReports).toEqual([])
    const pay = () => new DioVelmorClient().post('payments', { cardToken: 'secret' })
    await attempt(pay)
    sandbox.addFaults({ path: '/api/', drop: true })
    await attempt(pay)
    phone.offline(true)
    await attempt(pay)
    phone.offline(false)
    expect(phone.crashReports).toMatchObject([
      { error: 'Exception: POST payments, HTTP 500, response={"status":"error","code":"TAKEN"}' },
      { error: 'Exception: POST payments, no response: ECONNRESET' },
    ])
  })
})
