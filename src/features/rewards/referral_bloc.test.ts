import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { GetReferralHistory, ReferralHistoryBloc } from './invitations/referral_history_bloc'
import { OnReferralLoaded, ReferralBloc } from './referral_bloc'

const sandbox = useSandbox()
const hasLoaded = ({ status }: { readonly status: string }) => status === 'success' || status === 'failure'
const load = () => stateAfter(new ReferralBloc(), new OnReferralLoaded(), hasLoaded)

beforeEach(() => signInAs('member@velmor.example'))

test('loads the referral code, the coins and the rewards', async () => {
  const { privilege, rewards } = await load()
  expect(privilege).toMatchObject({ referralCode: 'VELMOR1001', coinAmount: 1200 })
  expect(rewards).toHaveLength(4)
})

test.each([[[]], [null]])('loads the coins even if the list of rewards is %j', async (data) => {
  sandbox.addFaults({ path: '/api/rewards/all', body: { status: 'success', data } })
  expect(await load()).toMatchObject({ status: 'success', rewards: [], privilege: { coinAmount: 1200 } })
})

test('loads the invited friends, and reports why a request fails', async () => {
  const loadFriends = () => stateAfter(new ReferralHistoryBloc(), new GetReferralHistory(), hasLoaded)
  expect((await loadFriends()).history?.referralList).toHaveLength(3)
  const respondWith = (body: object) => sandbox.addFaults({ path: '/api/referral/history', body })
  respondWith({ status: 'success', data: { totalInviteFriends: 0 } })
  expect(await loadFriends()).toMatchObject({ status: 'success', history: { referralList: [] } })
  respondWith({ status: 'error', message: 'Come back tomorrow.' })
  expect(await loadFriends()).toMatchObject({ status: 'failure', errorMessage: 'Come back tomorrow.' })
})
