import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import {
  CarePaymentActivityBloc,
  CarePaymentActivityPageLoaded,
  type CarePaymentActivityState,
} from './care_payment_activity_bloc'

const sandbox = useSandbox({ app: 'care' })

const isSettled = ({ status }: CarePaymentActivityState) => status === 'success' || status === 'failure'
const load = (bloc = new CarePaymentActivityBloc()) => stateAfter(bloc, new CarePaymentActivityPageLoaded(), isSettled)

test('loads the paid bills and the data for their receipts', async () => {
  await signInAs('care@velmor.example')
  const { status, billings, careMember, packages } = await load()
  expect(status).toBe('success')
  expect(billings.map(({ billingId, billingStatus }) => [billingId, billingStatus])).toEqual([
    [5002, 'SUCCESS'],
    [5001, 'SUCCESS'],
  ])
  expect(careMember?.id).toBe(4001)
  expect(packages?.map(({ name }) => name)).toEqual(['silver', 'gold'])
})

test('works without packages, and keeps the loaded bills if a reload fails', async () => {
  await signInAs('care@velmor.example')
  const bloc = new CarePaymentActivityBloc()
  sandbox.addFaults({ path: '/api/care/packages', status: 500, times: 1 })
  expect(await load(bloc)).toMatchObject({ status: 'success', packages: undefined })
  sandbox.addFaults({ path: '/api/care/payments/listSuccess', body: { status: 'error' }, times: 1 })
  const { status, billings } = await load(bloc)
  expect([status, billings.length]).toEqual(['failure', 2])
})

test('fails for users without Care', async () => {
  await signInAs('nokit@velmor.example')
  expect((await load()).status).toBe('failure')
})
