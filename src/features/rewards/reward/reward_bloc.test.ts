import { stateAfter, until, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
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
const napat = 1001
const [coffee, toteBag] = [801, 803]
const hasLoaded = ({ status }: RewardState) => status === 'success' || status === 'failure'
const hasEnded = ({ rewardStatus }: RewardState) => rewardStatus === 'success' || rewardStatus === 'failure'

beforeEach(() => signInAs('member@velmor.example'))

async function open(rewardId: number, needsAddress = false) {
  const bloc = new RewardBloc(rewardId, needsAddress)
  await stateAfter(bloc, new GetRewardById(), hasLoaded)
  return bloc
}

test('two taps exchange coins once, and the receipt adds up', async () => {
  const bloc = await open(coffee)
  const ended = stateAfter(bloc, new RedeemReward(), hasEnded)
  bloc.add(new RedeemReward())
  const balances = { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900 }
  expect(await ended).toMatchObject({ rewardStatus: 'success', exchange: balances })
  expect(sandbox.requests(redeemCall).map(({ body }) => body)).toEqual([{ rewardId: coffee, shippingId: null }])
})

test.each([{ data: null }, { data: {} }, { data: { redeemCheck: {} } }])(
  'an exchange that is accepted with %j is done, and shown with what is known',
  async (reply) => {
    const bloc = await open(coffee)
    sandbox.faults({ path: redeemCall, body: { status: 'success', ...reply } })
    expect(await stateAfter(bloc, new RedeemReward(), hasEnded)).toMatchObject({
      rewardStatus: 'success',
      exchange: { currentBalance: 1200, coinsUsed: 300, remainingBalance: 900, orderHash: null },
    })
  },
)

test('an exchange whose answer is lost is found in the history', async () => {
  const bloc = await open(coffee)
  sandbox.faults({ path: redeemCall, loseAnswer: true })
  const { exchange } = await stateAfter(bloc, new RedeemReward(), hasEnded)
  expect(exchange).toMatchObject({ orderHash: spendingsOf(napat).at(-1)?.orderHash, remainingBalance: 900 })
})

test('while nobody knows whether coins are spent, the balance comes anew, and the next try spends none', async () => {
  const bloc = await open(coffee)
  const before = spendingsOf(napat).length
  sandbox.faults(
    { path: redeemCall, loseAnswer: true },
    { path: '/api/coins/history/spending', status: 500 },
    { path: '/api/coins/history/spending', times: 1 }, // only the first one is answered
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
  expect(spendingsOf(napat)).toHaveLength(before + 1)
})

test('a refusal says why, and costs nothing', async () => {
  const bloc = await open(804)
  expect(await stateAfter(bloc, new RedeemReward(), hasEnded)).toMatchObject({
    rewardStatus: 'failure',
    isUnclear: false,
    errorMessage: 'Please tell us where to send it.',
  })
  expect(coinsOf(napat)).toBe(1200)
})

test('a reward goes to the default address, until the member chooses another one', async () => {
  const bloc = await open(toteBag, true)
  const home = bloc.state.shippingAddress
  expect(home).toMatchObject({ id: 801, fullName: 'Napat Srisuwan' })

  const afterChoosing = async (id: number, shippingType: ShippingAddressType) => {
    const chosen = { id, shippingType, fullName: 'Napat', phoneNumber: null, address: 'Siam' }
    bloc.add(new OnCheckoutShippingAddressChanged(chosen))
    return (await stateAfter(bloc, new GetRewardById(), hasLoaded)).shippingAddress
  }
  expect(await afterChoosing(950, 'inStorePickup')).toMatchObject({ id: 950, address: 'Siam' })
  expect(await afterChoosing(802, 'delivery')).toMatchObject({ id: 802, address: expect.stringContaining('Berlin') })
  await stateAfter(bloc, new RedeemReward(), hasEnded)
  expect(sandbox.requests(redeemCall).at(-1)?.body).toEqual({ rewardId: toteBag, shippingId: 802 })
})
