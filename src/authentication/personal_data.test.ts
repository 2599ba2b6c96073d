import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { cloudLogCredentials } from '../../sandbox/areas/cloud_log'
import type { Fault } from '../../sandbox/controls'
import { untilIdle, useSandbox } from '../../sandbox/test_helpers'
import { accepted } from '../api/load_and_send'
import { switchConsoleLog } from '../core/console_log'
import { parseServerDate } from '../core/server_date'
import { phone } from '../platform/phone'
import { userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError, openCloudLog } from '../telemetry/error_log'

const sandbox = useSandbox()
afterEach(() => jest.restoreAllMocks())

const NAME = 'AnnaLee'
const specialProperties: Readonly<Record<string | symbol, unknown>> = {
  [Symbol.toPrimitive]: () => NAME,
  toJSON: () => NAME,
  birthDate: parseServerDate('1990-03-05'),
  uri: `data:,${NAME}`,
  name: `${NAME}.jpg`,
  aborted: false,
}
/** Fake personal data. It can replace any argument of a request: a text, an object or an `AbortSignal`. */
const person: unknown = new Proxy(() => {}, {
  get: (_, key) => (key in specialProperties ? specialProperties[key] : person),
  apply: () => person,
  ownKeys: () => ['email'],
  getOwnPropertyDescriptor: () => ({ value: person, enumerable: true, configurable: true }),
})

type Call = (...values: unknown[]) => Promise<unknown>

const methodsWithoutPersonalData = ['constructor', 'logOut', 'get', 'post', 'getReports']

const calls = readdirSync(join(__dirname, '..'), { recursive: true, encoding: 'utf8' })
  .filter((file) => /^(api|authentication)\/.*_repository\.ts$/.test(file))
  .flatMap((file) =>
    Object.values<{ new (): Record<string, Call>; prototype: object; name?: string }>(require(join('..', file))),
  )
  .filter(({ name }) => name?.endsWith('Repository'))
  .flatMap((Repository) =>
    Object.getOwnPropertyNames(Repository.prototype)
      .filter((name) => !methodsWithoutPersonalData.includes(name))
      .map((name) => ({
        name: `${Repository.name}.${name}`,
        send: () => new Repository()[name]?.(person, person, person),
      })),
  )

test.each<[string, Omit<Fault, 'path'>]>([
  ['is rejected', { body: { status: 'error', code: 'TAKEN', message: `${NAME} is taken`, data: [{ email: NAME }] } }],
  ['is rejected with an HTTP error', { status: 400, body: { message: `${NAME} is taken`, email: NAME } }],
  ['returns unexpected types', { body: { status: 'success', code: { email: NAME }, data: NAME } }],
  ['returns HTML', { body: `<html>${NAME}</html>` }],
  ['gets no response', { drop: true }],
])('logs no personal data if a request %s', async (_, fault) => {
  const print = (['debug', 'info', 'warn', 'error'] as const).map((level) =>
    jest.spyOn(console, level).mockReturnValue(),
  )
  switchConsoleLog(true)
  openCloudLog({ address: `${sandbox.url}/cloud-log`, credentials: async () => cloudLogCredentials })
  await userRepository.beginSession({ memberId: 5, token: NAME, profileId: 7 })
  phone.crashReports.length = 0
  sandbox.addFaults({ path: '/cloud-log' }, { path: '/', ...fault })

  const unsent: string[] = []
  for (const { name, send } of calls) {
    const before = sandbox.requests().length
    try {
      accepted((await send()) as Parameters<typeof accepted>[0])
    } catch (error) {
      void logError(error)
    }
    const isSent = sandbox
      .requests()
      .slice(before)
      .some(({ path }) => path !== '/cloud-log')
    if (!isSent) unsent.push(name)
  }
  await analyticsRepository.logLaunchUrlEvent(`mailto:${NAME}@velmor.example`)
  void logError('The last error')
  await untilIdle()
  switchConsoleLog(false)
  expect(unsent).toEqual([])
  const logs = [
    phone.crashReports,
    phone.events(),
    sandbox.requests('/cloud-log'),
    print.flatMap(({ mock }) => mock.calls),
  ]
  for (const log of logs) {
    const lines = log.map((entry) => JSON.stringify(entry))
    expect(lines).not.toEqual([])
    expect(lines.filter((line) => /AnnaLee|1990-03-05/.test(line))).toEqual([])
  }
})
