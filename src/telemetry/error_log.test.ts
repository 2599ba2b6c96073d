import { cloudLogCredentials } from '../../sandbox/areas/cloud_log'
import { useSandbox } from '../../sandbox/test_helpers'
import { crashReporter } from '../platform/crash_reporter'
import { phone } from '../platform/phone'
import { build, installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError, openCloudLog } from './error_log'

const sandbox = useSandbox()

beforeEach(async () => {
  phone.crashReports.length = 0
  phone.set({ model: 'Pixel 7' })
  await userRepository.beginSession({
    memberId: 5,
    username: 'ann@velmor.example',
    token: 'secret-token',
    profileId: 7,
    kitCode: 'K1',
  })
  openCloudLog({ address: `${sandbox.url}/cloud-log`, credentials: async () => cloudLogCredentials })
})

const messagesSent = () =>
  sandbox
    .requests('/cloud-log')
    .flatMap(({ body }) => (body as { logEvents: { message: string }[] }).logEvents.map(({ message }) => message))

test.each<[string, string | undefined, 'logged' | 'ignored']>([
  ['A RenderFlex overflowed by 3 pixels', undefined, 'ignored'],
  ['StatelessElement', undefined, 'logged'],
  ['StatelessElement of DiagnosticsNode', undefined, 'ignored'],
  ['code: INCORRECT_CREDENTIALS', 'users/sign-in', 'ignored'],
  ['code: INCORRECT_CREDENTIALS', 'users/account', 'logged'],
  ['code: SERVER_BUSY', 'users/sign-in', 'logged'],
  ['No campaign is active', '/marketplace/campaign/app-banner', 'ignored'],
  ['No campaign is active', 'coupons', 'logged'],
])('the error "%s" from %s is %s', async (text, uri, outcome) => {
  await logError(text, '', uri)
  expect(phone.crashReports).toHaveLength(outcome === 'logged' ? 1 : 0)
  expect(messagesSent()).toHaveLength(outcome === 'logged' ? 1 : 0)
})

test('logs errors of test devices only for signed-in users and failed sign-ins', async () => {
  phone.set({ model: 'Nexus 5X' })
  await logError('signed in')
  await userRepository.endSession()
  await logError('signed out')
  await logError('failed sign-in', '', 'users/sign-in')
  expect(phone.crashReports.map(({ error }) => error)).toEqual(['Exception: signed in', 'Exception: failed sign-in'])
})

test('starts each message with data about the user and the device', async () => {
  await logError(new Error('no kit'), 'at kits.ts:1', 'users/kits')
  const settings = build()
  installBuildSettings({ ...settings, APP_NAME: 'care' })
  await userRepository.update({ carePackage: 'gold' })
  await logError('no plan', 'at plans.ts:1')
  installBuildSettings(settings)

  const deviceData = 'isGuest: false, os: android, device: Android,Pixel 7, version: 1.0.0 (1)'
  expect(messagesSent()).toEqual([
    `memberId: 5, profileId: 7, careMemberId: null, kitId: null, kitCode: K1, ${deviceData}\n\nusers/kits\nError: no kit\nat kits.ts:1`,
    `memberId: 5, profileId: 7, careMemberId: null, carePackage: gold, ${deviceData}\n\nno plan\nat plans.ts:1`,
  ])
  expect(phone.crashReports[0]?.stackTrace).toContain('at kits.ts:1')
})

test('sends several errors in one request and splits long messages', async () => {
  const longText = 'x'.repeat(100_000)
  await Promise.all(['first', 'second', longText].map((text) => logError(text)))
  const [request, ...others] = sandbox.requests('/cloud-log')
  expect(others).toEqual([])
  expect(request).toMatchObject({
    body: { logGroupName: build().LOG_GROUP_NAME_ERROR, logStreamName: 'error-log' },
  })
  expect(JSON.stringify(request)).not.toContain('secret')
  expect(messagesSent()).toHaveLength(4)
  expect(messagesSent().join('')).toContain(longText)
})

test('sends failed messages again with the next error', async () => {
  sandbox.addFaults({ path: '/cloud-log', drop: true, times: 3 })
  await logError('first')
  expect(sandbox.requests('/cloud-log')).toHaveLength(3)
  await logError('second')
  expect(sandbox.requests('/cloud-log')).toHaveLength(4)
  expect(sandbox.requests('/cloud-log').at(-1)?.body).toMatchObject({
    logEvents: [{ message: expect.stringContaining('first') }, { message: expect.stringContaining('second') }],
  })
})

test('writes to the log even if the crash reporter fails', async () => {
  jest.spyOn(crashReporter, 'recordError').mockImplementationOnce(() => {
    throw new Error('not set up')
  })
  await logError('an error')
  expect(messagesSent()).toHaveLength(1)
})
