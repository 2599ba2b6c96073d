import { useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { sharedPrefs } from '../../session/shared_prefs'
import { ReferralRepository } from './referral_repository'

const sandbox = useSandbox()

beforeEach(() => signInAs('member@velmor.example'))

test('lists earned coins, and spends coins on a reward', async () => {
  const referral = new ReferralRepository()
  const before = (await referral.getReferralPrivilegeInfo()).data
  const reward = (await referral.getListOfCoinRewardsNew()).data?.find(({ type }) => type === 'COUPON')
  if (!before || !reward?.id || !reward.coin) throw new Error('The sandbox has no coupon reward')
  expect((await referral.getReferralHistory()).data).toMatchObject({ totalInviteFriends: 3, coinAmount: 1500 })
  expect((await referral.getVelmorCoinsHistory('earning')).data).toHaveLength(3)

  const exchange = await referral.redeem(reward.id)
  expect(exchange).toMatchObject({ isSuccess: true, data: { coinAmount: (before.coinAmount ?? 0) - reward.coin } })
  const [spending] = (await referral.getVelmorCoinsHistory('spending')).data ?? []
  expect(spending).toMatchObject({ coinReward: { id: reward.id }, createdAt: { clock: 'device' } })
})

test.each([
  [{ data: null }, null],
  [{ data: [] }, []],
])('reads the rewards in %j as %j', async (body, data) => {
  sandbox.addFaults({ path: '/api/rewards/all', body: { status: 'success', ...body } })
  expect((await new ReferralRepository().getListOfCoinRewardsNew()).data).toEqual(data)
})

test('ignores the guest tokens of friends, and accepts friends without a date', async () => {
  const friend = { id: 1, refereeGuestToken: 'secret', date: '2025-01-07T20:45:00.000Z' }
  const readList = (...referralList: object[]) => {
    sandbox.addFaults({ path: '/api/referral/history', body: { status: 'success', data: { referralList } } })
    return new ReferralRepository().getReferralHistory()
  }
  expect(JSON.stringify(await readList(friend))).not.toContain('secret')
  expect((await readList(friend, { id: 2 })).data?.referralList).toHaveLength(2)
})

test('loads a single reward in English if the app is in Chinese', async () => {
  await sharedPrefs.update({ locale: 'zh-HK' })
  const referral = new ReferralRepository()
  await referral.getRewardById(801)
  await referral.getReferralHistory()
  expect(sandbox.requests('/api/re').map(({ query, headers }) => [query.language, headers.language])).toEqual([
    [undefined, 'en'],
    ['zh-HK', 'en'],
  ])
})
