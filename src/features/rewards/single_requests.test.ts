import { outcomeOf, testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { spendingsOf } from '../../../sandbox/world/coins'
import { GetRewardById, RedeemReward, RewardBloc } from './reward/reward_bloc'

const sandbox = useSandbox()

testSingleRequest('exchanging coins for a reward', sandbox, {
  call: '/api/rewards/redeem',
  lookup: '/api/coins/history/spending',
  isPayment: true,
  start: () => signInAs('member@velmor.example'),
  count: () => spendingsOf(1001).length,
  send: async (taps, isAgreed) => {
    const bloc = new RewardBloc(801, false)
    await stateAfter(bloc, new GetRewardById(), ({ status }) => status !== 'inProgress')
    const redeem = () => new RedeemReward({ coin: 300, isAgreed })
    for (let tap = 1; tap < taps; tap += 1) bloc.add(redeem())
    const { rewardStatus, unconfirmed } = await stateAfter(bloc, redeem(), (now) => now.rewardStatus !== 'inProgress')
    bloc.close()
    if (unconfirmed) return outcomeOf(unconfirmed)
    return rewardStatus === 'success' ? 'done' : 'refused'
  },
})
