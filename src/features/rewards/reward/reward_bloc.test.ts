import { stateAfter, until, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { coinsOf, spendingsOf } from '../../../../sandbox/world/coins'
import type { ShippingAddressType } from '../../../api/shop/address'
import {
  GetRewardById,
  OnCheckoutShippingAddressChanged,
  RedeemReward,
  RewardBloc,
  type RewardState,
} from './reward_bloc'

const sandbox = useSandbox()
const redeemCall = '/api/rewards/redeem'
const memberId = 1001
const [coffee, toteBag, bottle] = [801, 803, 804]
const hasLoaded = ({ status }: RewardState) => status === 'success' || status === 'failure'
const hasEnded = ({ rewardStatus }: RewardState) => rewardStatus === 'success' || rewardStatus === 'failure'

beforeEach(() => signInAs('member@velmor.example'))

async function open(rewardId: number, needsAddress = false) {
  const bloc = new RewardBloc(rewardId, needsAddress)
  await stateAfter(bloc, new GetRewardById(), hasLoaded)
  return bloc
}

test('exchanges coins once if the button is tapped twice, and calculates the balances', async () => {
  const bloc = await open(coffee)
  const ended = stateAfter(bloc, new RedeemReward(), hasEnded)
  bloc.add(new RedeemReward())
  const balances = { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900 }
  expect(await ended).toMatchObject({ rewardStatus: 'success', exchange: balances })
  expect(sandbox.requests(redeemCall).map(({ body }) => body)).toEqual([{ rewardId: coffee, shippingId: null }])
})

test.each([{ data: null }, { data: {} }, { data: { redeemCheck: {} } }])(
  'calculates the balances if the response only contains %j',
  async (reply) => {
    const bloc = await open(coffee)
    sandbox.addFaults({ path: redeemCall, body: { status: 'success', ...reply } })
    expect(await stateAfter(bloc, new RedeemReward(), hasEnded)).toMatchObject({
      rewardStatus: 'success',
      exchange: { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900, orderHash: null },
    })
  },
)

test('finds an exchange in the history if the response is lost', async () => {
  const bloc = await open(coffee)
  sandbox.addFaults({ path: redeemCall, loseResponse: true })
  const { exchange } = await stateAfter(bloc, new RedeemReward(), hasEnded)
  expect(exchange).toMatchObject({ orderHash: spendingsOf(memberId).at(-1)?.orderHash, remainingBalance: 900 })
})

test('reloads the balance if an exchange may have failed, and does not repeat the exchange', async () => {
  const bloc = await open(coffee)
  const before = spendingsOf(memberId).length
  // With these faults, the app can't find out whether the exchange was successful.
  sandbox.addFaults(
    { path: redeemCall, loseResponse: true },
    { path: '/api/coins/history/spending', status: 500, skip: 1 },
  )
  expect(await stateAfter(bloc, new RedeemReward(), hasEnded)).toMatchObject({
    rewardStatus: 'failure',
    isUnclear: true,
  })
  await until(() => bloc.state.coinAmount === 900)

  sandbox.clearFaults()
  bloc.close()
  const openedAgain = await open(coffee)
  expect(await stateAfter(openedAgain, new RedeemReward(), hasEnded)).toMatchObject({
    rewardStatus: 'success',
    exchange: null,
    earlierExchangeAt: expect.any(Number),
  })
  expect(spendingsOf(memberId)).toHaveLength(before + 1)
})

test('spends no coins if the server rejects the exchange', async () => {
  const bloc = await open(bottle)
  expect(await stateAfter(bloc, new RedeemReward(), hasEnded)).toMatchObject({
    rewardStatus: 'failure',
    isUnclear: false,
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
  await stateAfter(bloc, new RedeemReward(), hasEnded)
  expect(sandbox.requests(redeemCall).at(-1)?.body).toEqual({ rewardId: toteBag, shippingId: 802 })
})
