import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { dayText } from '../../../core/server_date'
import { CareSubscriptionHistoryBloc, CareSubscriptionHistoryPageLoaded } from './care_subscription_history_bloc'

const sandbox = useSandbox({ app: 'care' })
const siriporn = 'care@velmor.example'
const load = (bloc = new CareSubscriptionHistoryBloc()) =>
  stateAfter(bloc, new CareSubscriptionHistoryPageLoaded(), ({ status }) => /success|failure/.test(status))

test('lists the cycles of three years, newest first', async () => {
  await signInAs(siriporn)
  sandbox.changeState({ care: { [siriporn]: 'threeYears' } })
  const { cycles, allPackages } = await load()
  expect(cycles.current).toMatchObject([{ trackingStatus: 'SUCCESS' }, { trackingStatus: 'PENDING' }])
  expect(cycles.history).toHaveLength(38)
  const starts = cycles.history.map(({ cycleStartDate }) => cycleStartDate && dayText(cycleStartDate))
  expect(starts).toEqual([...starts].sort().reverse())
  expect(allPackages.map(({ name }) => name)).toContain('silver')
})

const requests = ['subscriptions/4001/history/current', 'subscriptions/4001/history/history', 'packages']

test.each(requests)('fails if the request for %s fails', async (path) => {
  await signInAs(siriporn)
  const bloc = new CareSubscriptionHistoryBloc()
  sandbox.addFaults({ path: `/api/care/${path}`, body: { status: 'error', message: 'Not now' }, times: 1 })
  expect(await load(bloc)).toMatchObject({ status: 'failure', errorMessage: 'Not now' })
  expect(await load(bloc)).toMatchObject({ status: 'success', cycles: { history: [{}, {}] } })
})

test('has no cycles for users without Care', async () => {
  await signInAs('nokit@velmor.example')
  expect(await load()).toMatchObject({ status: 'success', cycles: { current: [], history: [] } })
})
