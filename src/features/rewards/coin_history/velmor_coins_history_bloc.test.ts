import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { OnVelmorCoinsHistoryLoaded, VelmorCoinsHistoryBloc } from './velmor_coins_history_bloc'

const sandbox = useSandbox()
beforeEach(() => signInAs('member@velmor.example'))

const load = () =>
  stateAfter(
    new VelmorCoinsHistoryBloc(),
    new OnVelmorCoinsHistoryLoaded(),
    ({ status }) => status === 'success' || status === 'failure',
  )
const respondWith = (type: 'spending' | 'earning', ...data: object[]) =>
  sandbox.addFaults({ path: `/api/coins/history/${type}`, body: { status: 'success', data } })

test('reads all kinds of entries, and leaves out incomplete ones', async () => {
  const spent = { createdAt: '2025-02-01T05:00:00.000Z', amount: 2500 }
  const goods = { coinReward: { type: 'GOODS', title: 'Bag', price: 800 }, ...spent }
  respondWith(
    'spending',
    { coinReward: { type: 'COUPON', title: 'Coffee' }, ...spent, shippingStatus: 'FAILED' },
    { title: 'Order VR25-1', ...spent },
    { ...goods, orderHash: 'VR25-2', shippingStatus: 'ANYTHING' },
    { ...goods, orderHash: 'VR25-3', shippingStatus: 'CANCELLED' },
    goods,
    { coinReward: { type: 'COUPON' }, ...spent },
    {},
  )
  respondWith('earning', { title: 'A friend joined', ...spent }, { title: 'A friend joined' })
  const { spending, earning } = await load()
  expect(spending).toMatchObject([
    { kind: 'coupon', title: 'Coffee', amount: 2500, outcome: 'failed' },
    { kind: 'spent', title: 'Order VR25-1' },
    { kind: 'goods', title: 'Bag', amount: 800, outcome: 'successful', orderHash: 'VR25-2' },
    { kind: 'goods', outcome: 'cancelled', orderHash: 'VR25-3' },
  ])
  expect(earning).toHaveLength(1)
})

test('fails if the earned coins can’t be loaded', async () => {
  sandbox.addFaults({ path: '/api/coins/history/earning', status: 500 })
  expect((await load()).status).toBe('failure')
})
