import { cloudLogCredentials } from '../../sandbox/areas/cloud_log'
import { useSandbox } from '../../sandbox/for_tests'
import { crashReporter } from '../platform/crash_reporter'
import { phone } from '../platform/phone'
import { build, installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError, openCloudLog } from './error_log'

const sandbox = useSandbox()

beforeEach(async () => {
  phone.crashReports.length = 0
  phone.set({ model: 'Pixel 7' })
  await userRepository.beginSession({ memberId: 5, token: 'secret-token', profileId: 7, kitCode: 'K1' })
  openCloudLog({ address: `${sandbox.url}/cloud-log`, credentials: async () => cloudLogCredentials })
})

const messagesSent = () =>
  sandbox
    .requests('/cloud-log')
    .flatMap(({ body }) => (body as { logEvents: { message: string }[] }).logEvents.map(({ message }) => message))

test.each<[string, string | undefined, 'kept' | 'dropped']>([
  ['A RenderFlex overflowed by 3 pixels', undefined, 'dropped'],
  ['StatelessElement', undefined, 'kept'],
  ['StatelessElement of DiagnosticsNode', undefined, 'dropped'],
  ['code: INCORRECT_CREDENTIALS', 'users/sign-in', 'dropped'],
  ['code: INCORRECT_CREDENTIALS', 'users/account', 'kept'],
  ['code: SERVER_BUSY', 'users/sign-in', 'kept'],
  ['No campaign is active', '/marketplace/campaign/app-banner', 'dropped'],
  ['No campaign is active', 'coupons', 'kept'],
])('"%s" of %s is %s', async (text, uri, fate) => {
  await logError(text, '', uri)
  expect(phone.crashReports).toHaveLength(fate === 'kept' ? 1 : 0)
  expect(messagesSent()).toHaveLength(fate === 'kept' ? 1 : 0)
})

test('test phones are heard once somebody signs in, and when a sign-in fails', async () => {
  phone.set({ model: 'Nexus 5X' })
  await logError('of a member')
  await userRepository.endSession()
  await logError('of nobody')
  await logError('of a sign-in', '', 'users/sign-in')
  expect(phone.crashReports.map(({ error }) => error)).toEqual(['Exception: of a member', 'Exception: of a sign-in'])
})

test('the message begins with who it happened to', async () => {
  await logError(new Error('no kit'), 'at kits.ts:1', 'users/kits')
  const settings = build()
  installBuildSettings({ ...settings, APP_NAME: 'care' })
  await userRepository.update({ carePackage: 'gold' })
  await logError('no plan', 'at plans.ts:1')
  installBuildSettings(settings)

  const phoneFacts = 'isGuest: false, os: android, device: Android,Pixel 7, version: 1.0.0 (1)'
  expect(messagesSent()).toEqual([
    `memberId: 5, profileId: 7, careMemberId: null, kitId: null, kitCode: K1, ${phoneFacts}\n\nusers/kits\nError: no kit\nat kits.ts:1`,
    `memberId: 5, profileId: 7, careMemberId: null, carePackage: gold, ${phoneFacts}\n\nno plan\nat plans.ts:1`,
  ])
  expect(phone.crashReports[0]?.stackTrace).toContain('at kits.ts:1')
})

test('errors in a row travel together, long ones in pieces', async () => {
  const long = 'x'.repeat(100_000)
  await Promise.all(['first', 'second', long].map((text) => logError(text)))
  const [request, ...others] = sandbox.requests('/cloud-log')
  expect(others).toEqual([])
  expect(request).toMatchObject({
    body: { logGroupName: build().LOG_GROUP_NAME_ERROR, logStreamName: 'error-log' },
  })
  expect(JSON.stringify(request)).not.toContain('secret')
  expect(messagesSent()).toHaveLength(4)
  expect(messagesSent().join('')).toContain(long)
})

test('what the log service did not take goes with the next error', async () => {
  sandbox.faults({ path: '/cloud-log', drop: true, times: 3 })
  await logError('first')
  expect(sandbox.requests('/cloud-log')).toHaveLength(3)
  await logError('second')
  expect(sandbox.requests('/cloud-log')).toHaveLength(4)
  expect(sandbox.requests('/cloud-log').at(-1)?.body).toMatchObject({
    logEvents: [{ message: expect.stringContaining('first') }, { message: expect.stringContaining('second') }],
  })
})

test('a broken crash reporter does not keep an error from the log', async () => {
  jest.spyOn(crashReporter, 'recordError').mockImplementationOnce(() => {
    throw new Error('not set up')
  })
  await logError('lost?')
  expect(messagesSent()).toHaveLength(1)
})
