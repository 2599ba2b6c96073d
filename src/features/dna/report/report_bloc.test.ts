import { missing, stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { accepted } from '../../../api/load_and_send'
import { setCurrentProfile } from '../../../authentication/current_profile'
import { dayText } from '../../../core/server_date'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import { ReportBloc, ReportFetched, type ReportState } from './report_bloc'

const sandbox = useSandbox()

const isSettled = ({ status }: ReportState) => status === 'success' || status === 'failure'
const load = (bloc = new ReportBloc()) => stateAfter(bloc, new ReportFetched(), isSettled)

const statusesOf = ({ groupReports }: ReportState) =>
  groupReports.flatMap(({ reports }) => reports.map(({ product, status }) => [product.key, status]))

test('loads the reports of a finished kit without the tracking', async () => {
  await signInAs('member@velmor.example')
  const state = await load()
  expect(state).toMatchObject({
    packageName: 'Premium',
    trackings: [],
    campaignBannerData: { campaignType: 'webview' },
  })
  expect(new Set(statusesOf(state).map(([, status]) => status))).toEqual(new Set(['VIEW_REPORT']))
  expect(sandbox.requests('/api/report/tracking')).toEqual([])
  expect(phone.events()).toContainEqual({ property: 'has_kit', value: 'true' })
})

test('loads the tracking until the kit is ready', async () => {
  await signInAs('lab@velmor.example')
  const bloc = new ReportBloc()
  const { trackings, partnerData } = await load(bloc)
  expect(trackings.map(({ step, status }) => [step, status])).toEqual([
    ['registered', 'DONE'],
    ['arrivedAtVelmor', 'DONE'],
    ['arrivedAtLab', 'PROCESSING'],
    ['reportIsReady', 'WAITING'],
  ])
  const days = trackings.flatMap(({ date }) => (date ? dayText(date) : []))
  expect(days).toEqual([...new Set(days)].sort())
  expect(partnerData?.partnerName).toBe('Harbour Hospital')

  sandbox.changeState({ kits: { VD25C20777: 'READY' } })
  const ready = await load(bloc)
  expect(ready.trackings).toEqual([])
  expect(statusesOf(ready)).toContainEqual(['sleep', 'VIEW_REPORT'])
  expect(userRepository.kitStatus).toBe('READY')
})

test.each([
  ['a lost connection', { drop: true }, true],
  ['an error of the server', { status: 500 }, false],
])('after %s, loads the reports without the tracking', async (_, fault, hasTrackingFailed) => {
  await signInAs('lab@velmor.example')
  sandbox.addFaults({ path: '/api/report/tracking', ...fault, times: 1 })
  const bloc = new ReportBloc()
  expect(await load(bloc)).toMatchObject({ status: 'success', hasTrackingFailed, trackings: [] })
  expect(await load(bloc)).toMatchObject({ hasTrackingFailed: false, trackings: { length: 4 } })
})

test('loads reports for guests, but no profile', async () => {
  await continueAsGuest()
  const state = await load()
  expect(statusesOf(state)).toContainEqual(['sleep', 'INITIAL'])
  expect(sandbox.requests('/api/users/account')).toEqual([])
  expect(sandbox.requests('/api/guest/report')).toMatchObject([{ body: { uuid: userRepository.publicAccountId } }])
})

test('reports that the profile has no kit', async () => {
  await signInAs('member@velmor.example')
  await setCurrentProfile(accepted(await new AccountRepository().getProfiles())[3] ?? missing('fourth profile'))
  expect(await load()).toMatchObject({ status: 'success', isKitNotFound: true, groupReports: [] })
})

test.each(['/api/users/account', '/api/report/tracking', '/api/campaign'])(
  'loads the reports even if the request for %s fails or gets no response',
  async (path) => {
    await signInAs('lab@velmor.example')
    sandbox.addFaults({ path, status: 500 })
    expect((await load()).groupReports).toHaveLength(3)
    sandbox.addFaults({ path, hang: true })
    expect((await load()).groupReports).toHaveLength(3)
  },
)

test('keeps the loaded reports if a reload fails, and leaves out reports without a product', async () => {
  await signInAs('member@velmor.example')
  const bloc = new ReportBloc()
  const { groupReports } = await load(bloc)
  sandbox.addFaults({ path: '/api/report', method: 'POST', body: { status: 'error', message: 'Not now' }, times: 1 })
  expect(await load(bloc)).toMatchObject({ status: 'failure', errorMessage: 'Not now', groupReports })

  const data = [{ groupName: 'Empty', reports: [{ status: 'INITIAL' }] }, { groupName: 'None' }]
  sandbox.addFaults({ path: '/api/report', method: 'POST', body: { status: 'success', data } })
  expect((await load(bloc)).groupReports).toEqual([
    { groupName: 'Empty', reports: [] },
    { groupName: 'None', reports: [] },
  ])
})

test('fails for members without a profile', async () => {
  await userRepository.beginSession({ token: 'somebody' })
  expect(await load()).toMatchObject({ status: 'failure', groupReports: [] })
})
