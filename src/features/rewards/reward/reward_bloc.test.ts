import { stateAfter, until, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { coinsOf, spendingsOf } from '../../../../sandbox/world/coins'
import type { ShippingAddressType } from '../../../api/shop/address'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import {
  GetRewardById,
  OnCheckoutShippingAddressChanged,
  PriceLoaded,
  RedeemReward,
  RewardBloc,
  type RewardState,
} from './reward_bloc'

const sandbox = useSandbox()
const redeemCall = '/api/rewards/redeem'
const historyCall = '/api/coins/history/spending'
const memberId = 1001
const [coffee, toteBag, bottle] = [801, 803, 804]
const hasLoaded = ({ status }: RewardState) => status === 'success' || status === 'failure'
const hasEnded = ({ rewardStatus }: RewardState) => rewardStatus !== 'inProgress'

beforeEach(() => signInAs('member@velmor.example'))

async function open(rewardId: number, needsAddress = false) {
  const bloc = new RewardBloc(rewardId, needsAddress)
  await stateAfter(bloc, new GetRewardById(), hasLoaded)
  return bloc
}

const redeem = (bloc: RewardBloc, coin = bloc.state.reward?.coin ?? 0, isAgreed = false) =>
  stateAfter(bloc, new RedeemReward({ coin, isAgreed }), hasEnded)

test('exchanges coins once if the button is tapped twice, and calculates the balances', async () => {
  const bloc = await open(coffee)
  const ended = redeem(bloc)
  void redeem(bloc)
  const balances = { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900 }
  expect(await ended).toMatchObject({ rewardStatus: 'success', exchange: balances })
  expect(sandbox.requests(redeemCall).map(({ body }) => body)).toEqual([{ rewardId: coffee, shippingId: null }])
})

test.each([{ data: null }, { data: {} }, { data: { redeemCheck: {} } }])(
  'calculates the balances if the response only contains %j',
  async (reply) => {
    const bloc = await open(coffee)
    sandbox.addFaults({ path: redeemCall, body: { status: 'success', ...reply } })
    expect(await redeem(bloc)).toMatchObject({
      rewardStatus: 'success',
      exchange: { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900, orderHash: null },
    })
  },
)

test('finds an exchange in the history if the response is lost', async () => {
  const bloc = await open(coffee)
  sandbox.addFaults({ path: redeemCall, loseResponse: true })
  const { exchange } = await redeem(bloc)
  expect(exchange).toMatchObject({ orderHash: spendingsOf(memberId).at(-1)?.orderHash, remainingBalance: 900 })
})

test('asks before it exchanges coins for another reward while the first exchange is unconfirmed', async () => {
  const bloc = await open(coffee)
  const before = spendingsOf(memberId).length
  sandbox.addFaults({ path: redeemCall, loseResponse: true, times: 1 }, { path: historyCall, status: 500 })
  expect(await redeem(bloc)).toMatchObject({ rewardStatus: 'failure', unconfirmed: { isEarlier: false } })
  await until(() => bloc.state.coinAmount === 900)
  bloc.close()

  const another = await open(toteBag, true)
  expect((await redeem(another)).unconfirmed).toMatchObject({ isEarlier: true, result: null })
  sandbox.clearFaults()
  expect((await redeem(another)).unconfirmed?.result?.coinReward).toMatchObject({ id: coffee })
  expect(spendingsOf(memberId)).toHaveLength(before + 1)
  expect(await redeem(another)).toMatchObject({ rewardStatus: 'success', exchange: { remainingBalance: 100 } })
})

test('asks before it spends more coins than confirmed, unless the price cannot be loaded', async () => {
  const bloc = await open(coffee)
  const priceCall = { path: `/api/rewards/${coffee}`, times: 2 }
  sandbox.addFaults({ ...priceCall, body: { status: 'success', data: { id: coffee, coin: 350 } } })
  const logEvent = jest.spyOn(analyticsRepository, 'logEvent')
  await stateAfter(bloc, new PriceLoaded(), ({ reward }) => reward?.coin === 350)
  expect(logEvent).not.toHaveBeenCalled()
  expect(await redeem(bloc, 300)).toMatchObject({ rewardStatus: 'changed', formerCoin: 300, reward: { coin: 350 } })
  expect(sandbox.requests(redeemCall)).toEqual([])
  sandbox.addFaults({ ...priceCall, status: 500 })
  expect(await redeem(bloc, 350)).toMatchObject({ rewardStatus: 'success' })
})

test('spends no coins if the server rejects the exchange', async () => {
  const bloc = await open(bottle)
  expect(await redeem(bloc)).toMatchObject({
    rewardStatus: 'failure',
    unconfirmed: null,
    errorMessage: 'Please tell us where to send it.',
  })
  expect(coinsOf(memberId)).toBe(1200)
})

test('uses the default address until the member selects another one', async () => {
  const bloc = await open(toteBag, true)
  expect(bloc.state.shippingAddress).toMatchObject({ id: 801, fullName: 'Napat Srisuwan' })

  const addressAfterSelecting = async (id: number, shippingType: ShippingAddressType) => {
    const selected = { id, shippingType, fullName: 'Napat', phoneNumber: null, address: 'Siam' }
    bloc.add(new OnCheckoutShippingAddressChanged(selected))
    return (await stateAfter(bloc, new GetRewardById(), hasLoaded)).shippingAddress
  }
  expect(await addressAfterSelecting(950, 'inStorePickup')).toMatchObject({ id: 950, address: 'Siam' })
  expect(await addressAfterSelecting(802, 'delivery')).toMatchObject({
    id: 802,
    address: expect.stringContaining('Berlin'),
  })
  await redeem(bloc)
  expect(sandbox.requests(redeemCall).at(-1)?.body).toEqual({ rewardId: toteBag, shippingId: 802 })
})
