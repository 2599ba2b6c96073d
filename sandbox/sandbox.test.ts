import { build } from '../src/session/build_settings'
import { untilIdle, useSandbox } from './test_helpers'

const sandbox = useSandbox()

interface Options {
  readonly token?: string
  readonly profileId?: string
  readonly [key: string]: unknown
}

async function call(path: string, { token = '', profileId = '', ...body }: Options = {}) {
  const method = Object.keys(body).length > 0 ? 'POST' : 'GET'
  const headers = { 'x-access-token': token, 'profile-id': profileId }
  const reply = await fetch(sandbox.url + path, {
    method,
    headers,
    ...(method === 'POST' && { body: JSON.stringify(body) }),
  })
  return { http: reply.status, ...(await reply.json()) }
}

const signIn = (username: string, password = 'velmor123') =>
  call('/api/users/sign-in', { username, password, appName: 'dna' })

describe('members', () => {
  test.each([
    ['nobody@velmor.example', 'velmor123', 'USER_NOT_FOUND'],
    ['member@velmor.example', 'velmor124', 'INCORRECT_CREDENTIALS'],
    ['unverified@velmor.example', 'velmor123', 'USER_NOT_VERIFIED'],
    ['Member@velmor.example', 'velmor123', null],
  ])('sign in as %s with password %s (error code: %s)', async (email, password, code) => {
    expect(await signIn(email, password)).toMatchObject({
      http: 200,
      status: code ? 'error' : 'success',
      ...(code && { code }),
    })
  })

  test.each([
    ['en', 'There is no account with this email.'],
    ['th', 'ไม่พบบัญชีที่ใช้อีเมลนี้'],
    ['zh-HK', '找不到使用此電郵的帳戶。'],
  ])('get error messages in their language (%s)', async (language, message) => {
    const body = JSON.stringify({ username: 'nobody@velmor.example', password: 'velmor123', appName: 'dna' })
    const reply = await fetch(`${sandbox.url}/api/users/sign-in`, { method: 'POST', headers: { language }, body })
    expect(await reply.json()).toMatchObject({ message })
  })

  test('can sign in after opening the emailed link, which works once', async () => {
    const email = 'new@velmor.example'
    const person = { firstName: 'Anna', lastName: 'Lee', gender: 'female', birthDate: '1990-03-05' }
    const form = { ...person, height: 160, weight: 50, phone: null, campaignId: null, consentAccepted: [], app: 'dna' }
    const signUp = () => call('/api/users/account', { ...form, email, password: 'secret1' })
    expect(await signUp()).toMatchObject({ status: 'success', data: { firstName: 'Anna' } })
    expect(await signUp()).toMatchObject({ status: 'error', message: 'Email already exists' })
    expect(await signIn(email, 'secret1')).toMatchObject({ code: 'USER_NOT_VERIFIED' })

    const code = sandbox.outbox()[0]?.link.split('/').at(-1)
    const { data } = await call(`/api/users/confirm-email/${code}`)
    expect(await call('/api/users/account', { token: data.token })).toMatchObject({ data: { email } })
    expect(await call(`/api/users/confirm-email/${code}`)).toMatchObject({ status: 'error' })
    expect(await signIn(email, 'secret1')).toMatchObject({ status: 'success' })
  })

  test.each(['dna', 'care'] as const)('get emails that link to the app that requested them (%s)', async (app) => {
    const body = JSON.stringify({ email: 'care@velmor.example', app })
    await fetch(`${sandbox.url}/api/users/forgot-password`, { method: 'POST', headers: { 'app-name': app }, body })
    const { BASE_URL, BASE_CARE_URL } = build()
    expect(new URL(sandbox.outbox()[0]?.link ?? '').origin).toBe(app === 'care' ? BASE_CARE_URL : BASE_URL)
  })

  test('can’t use tokens that have been renewed or revoked', async () => {
    const device = { fcmToken: null, appVersion: '1.0.0', deviceInfo: 'Pixel 7' }
    const oldToken = (await signIn('member@velmor.example')).data[0].token
    sandbox.changeState({ tokens: { 'member@velmor.example': 'renewed' } })
    const { token, message } = await call('/api/users/register-fcm', { token: oldToken, ...device })
    expect(message).toBe('Renewed')
    expect(await call('/api/users/account', { token: oldToken })).toMatchObject({ http: 401, auth: false })
    expect(await call('/api/users/account', { token })).toMatchObject({ status: 'success' })

    sandbox.changeState({ tokens: { 'member@velmor.example': 'revoked' } })
    expect(await call('/api/users/account', { token })).toMatchObject({ http: 401, auth: false })
  })

  test('can’t see data or register kits of other accounts', async () => {
    const { token } = (await signIn('nokit@velmor.example')).data[0]
    expect(await call('/api/users/account/memberProfile/2001', { token })).toMatchObject({ code: 'PROFILE_NOT_FOUND' })
    expect(await call('/api/care/card/all', { token, profileId: '2007' })).toMatchObject({ data: [] })
    expect(await call('/api/users/validate-kit', { token, kitCode: 'VD24A10387' })).toMatchObject({
      code: 'KIT_ALREADY_REGISTERED',
    })
    expect(await call('/api/users/validate-kit', { token, kitCode: '2612040002 ' })).toMatchObject({
      data: { isPremium: true },
    })
  })
})

describe('controls', () => {
  const location = () => fetch(`${sandbox.url}/api/location`)

  test('apply faults to a path, for a limited number of requests', async () => {
    sandbox.addFaults(
      { path: '/api/loc', method: 'post', status: 500 },
      { path: '/api/loc', status: 403, skip: 1, times: 2 },
    )
    const statuses = [await location(), await location(), await location(), await location()].map(
      ({ status }) => status,
    )
    expect(statuses).toEqual([200, 403, 403, 200])

    sandbox.addFaults({ path: '/api/location', body: 'no JSON' })
    expect(await (await location()).text()).toBe('no JSON')
    sandbox.addFaults({ path: '/api/location', loseResponse: true, status: 504, times: 1 })
    expect((await location()).status).toBe(504)
    sandbox.addFaults({ path: '/api/location', drop: true })
    await expect(location()).rejects.toThrow()
    sandbox.addFaults({ path: '/api/location', hang: true })
    const request = new AbortController()
    const unanswered = fetch(`${sandbox.url}/api/location`, { signal: request.signal })
    await untilIdle()
    request.abort()
    await expect(unanswered).rejects.toThrow('abort')

    sandbox.reset()
    expect((await location()).status).toBe(200)
  })

  test('let the app send any header, and don’t record preflight requests', async () => {
    const headers = {
      origin: 'http://localhost:8081',
      'access-control-request-method': 'PATCH',
      'access-control-request-headers': 'x-access-token,app-name',
    }
    const preflight = await fetch(`${sandbox.url}/api/users/profile`, { method: 'OPTIONS', headers })
    expect(preflight.headers.get('access-control-allow-headers')).toBe('x-access-token,app-name')
    expect(preflight.headers.get('access-control-allow-methods')).toContain('PATCH')
    sandbox.addFaults({ path: '/api/', status: 500 })
    const failed = await fetch(`${sandbox.url}/api/campaign?x=1`, { headers })
    expect(failed.headers.get('access-control-allow-origin')).toBe(headers.origin)
    expect(sandbox.requests()).toMatchObject([{ method: 'GET', path: '/api/campaign', query: { x: '1' }, body: null }])
  })

  test('change the state over HTTP, and report unknown keys', async () => {
    const patch = async (change: unknown) => {
      const reply = await fetch(`${sandbox.url}/sandbox/state`, { method: 'PATCH', body: JSON.stringify(change) })
      return reply.status === 204 ? null : (await reply.json()).message
    }
    expect(await patch({ serverStatus: 'OUTAGE', features: { coupon: false } })).toBeNull()
    expect(await call('/status/')).toMatchObject({ status: 'OUTAGE' })
    expect(await patch({ serverState: 'OUTAGE' })).toBe('serverState: unknown key')
    expect(await patch({ kits: { VD1: 'READY' } })).toBe('There is no VD1 in the sandbox')
  })
})
