import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { useSandbox } from '../../sandbox/for_tests'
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

const answer = (body: unknown, status = 200) => sandbox.faults({ path: '/', body, status, times: 9 })
const lastRequest = () => sandbox.requests().at(-1)
const errorOf = (call: Promise<unknown>): Promise<ApiError> =>
  call.then(
    () => Promise.reject(new Error('the call succeeded')),
    (error) => error,
  )

describe('headers', () => {
  beforeEach(() => answer({}))

  test('say which app, phone and person is calling', async () => {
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

  test('leave out what is unknown, and take what the caller names', async () => {
    await userRepository.endSession()
    const client = new DioVelmorClient()
    client.language = 'th'
    await client.get('users/account', { headers: { 'profile-id': '8' } })
    expect(lastRequest()?.headers).toMatchObject({ language: 'th', 'profile-id': '8' })
    expect(lastRequest()?.headers).not.toHaveProperty('x-access-token')
  })

  test('speak for somebody who signs in while the session is still another one', async () => {
    const client = new DioVelmorClient()
    client.token = 'token-of-the-next'
    await client.get('users/account')
    expect(lastRequest()?.headers).toMatchObject({ 'x-access-token': 'token-of-the-next' })
    expect(lastRequest()?.headers).not.toHaveProperty('profile-id')
  })

  test('tell no other host who is calling', async () => {
    const redirecting = createServer((_, reply) => reply.writeHead(302, { Location: `${sandbox.url}/moved` }).end())
    await new Promise<void>((resolve) => redirecting.listen(0, '127.0.0.1', resolve))
    const operator = `http://127.0.0.1:${(redirecting.address() as AddressInfo).port}`
    const settings = build()
    installBuildSettings({ ...settings, BASE_URL: operator, BASE_API_URL: `${operator}/api/` })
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

describe('answers', () => {
  test.each<['get' | 'post' | 'patch', unknown, 'logged' | 'not logged']>([
    ['get', { status: 'NORMAL' }, 'not logged'],
    ['post', { status: 'NORMAL' }, 'logged'],
    ['post', { status: 'success', data: [1] }, 'not logged'],
    ['get', { ethnicity: [] }, 'not logged'],
    ['get', { status: 'error', message: 'No such kit' }, 'logged'],
    ['patch', { status: 'error' }, 'logged'],
  ])('%s hands over %j, %s', async (method, body, logged) => {
    answer(body)
    expect(await new DioVelmorClient()[method]('//users/kits', {})).toEqual(body)
    expect(lastRequest()?.path).toBe('/api/users/kits')
    expect(phone.crashReports).toHaveLength(logged === 'logged' ? 1 : 0)
  })

  test('may be empty', async () => {
    answer('')
    expect(await new DioVelmorClient().get('users/logout')).toBeNull()
  })

  test('of an upload come as of any other call', async () => {
    answer({ link: 'photo.jpg' })
    const form = new FormData()
    form.append('file', new Blob(['…'], { type: 'image/jpeg' }), 'photo.jpg')
    expect(await new DioVelmorClient().post('users/photo', form, { isSlow: true })).toEqual({ link: 'photo.jpg' })
    expect(lastRequest()?.body).toMatchObject({ file: { name: 'photo.jpg', type: 'image/jpeg' } })
  })
})

describe('errors', () => {
  test.each<[string, object, Partial<ApiError>]>([
    ['a refusal', { status: 400, body: { auth: false } }, { kind: 'status', status: 400, body: { auth: false } }],
    ['a page in place of JSON', { body: '<html>Welcome to this café</html>' }, { kind: 'format' }],
    ['a list', { body: [] }, { kind: 'format' }],
    ['a cut connection', { drop: true }, { kind: 'connection' }],
  ])('tell %s apart', async (_, fault, expected) => {
    sandbox.faults({ path: '/api/users/account', times: 1, ...fault })
    expect(await errorOf(new DioVelmorClient().get('users/account'))).toMatchObject(expected)
  })

  test('tell of the end of the session, but not of that of another one', async () => {
    const ends: SessionEnd[] = []
    const stop = sessionEndListeners.add((end) => ends.push(end))
    const client = new DioVelmorClient()
    answer({ auth: false }, 401)
    await errorOf(client.post('users/account', {}))
    answer({ message: 'Your account is closed.' }, 403)
    await errorOf(client.get('users/account'))
    const told = [{ cause: 'tokenRefused' }, { cause: 'profileClosed', message: 'Your account is closed.' }]
    expect(ends).toEqual(told)

    await errorOf(client.get(`${sandbox.url.replace('127.0.0.1', 'localhost')}/status/`))
    const clientOfLink = new DioVelmorClient()
    clientOfLink.token = 'of-a-mailed-link'
    await errorOf(clientOfLink.get('users/account'))
    const lateRefusal = errorOf(client.get('users/logout'))
    await userRepository.endSession()
    await lateRefusal
    await errorOf(client.get('campaign'))
    expect(sandbox.requests()).toHaveLength(6)
    expect(ends).toEqual(told)
    stop()
  })
})

describe('the log', () => {
  test('names the call, its outcome and where it began', async () => {
    answer({ status: 'error', code: 'TAKEN', message: 'ann@velmor.example is taken' })
    await new DioVelmorClient().patch(path`care/register-data/${'secret'}`, { name: 'Ann' }, { query: { token: 'x' } })
    const [report] = phone.crashReports
    expect(report?.error).toBe('Exception: PATCH care/register-data/*, response={"status":"error","code":"TAKEN"}')
    expect(report?.stackTrace).toContain('client.test.ts')
  })

  test('tells once of a payment that failed, and not of a page that did not load or a missing network', async () => {
    sandbox.faults({ path: '/api/', status: 500, times: 9 })
    await errorOf(new DioVelmorClient().get('users/account'))
    expect(phone.crashReports).toEqual([])
    const pay = () => new DioVelmorClient().post('payments', { cardToken: 'secret' })
    await attempt(pay)
    sandbox.faults({ path: '/api/', drop: true })
    await attempt(pay)
    expect(phone.crashReports).toMatchObject([{ error: expect.stringMatching(/POST payments, HTTP 500/) }])
  })
})
