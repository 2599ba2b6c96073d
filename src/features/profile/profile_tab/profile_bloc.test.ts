import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { userRepository } from '../../../session/user_repository'
import { ProfileBloc, ProfileFetched, type ProfileState } from './profile_bloc'

const sandbox = useSandbox()

const load = (matches = ({ status }: ProfileState) => status === 'success' || status === 'failure') =>
  stateAfter(new ProfileBloc(), new ProfileFetched(), matches)

test('loads the profile, even if the rewards fail to load', async () => {
  await signInAs('member@velmor.example')
  expect((await load(({ hasRewards }) => hasRewards)).profile).toMatchObject({ firstName: 'Napat', coinAmount: 1200 })
  sandbox.addFaults({ path: '/api/rewards', status: 500 })
  expect(await load()).toMatchObject({ status: 'success', hasRewards: false, profile: { firstName: 'Napat' } })
})

test('sends no request if no profile is selected', async () => {
  await signInAs('member@velmor.example')
  await userRepository.update({ profileId: null })
  const before = sandbox.requests('/api/users/account/memberProfile').length
  expect((await load()).status).toBe('failure')
  expect(sandbox.requests('/api/users/account/memberProfile')).toHaveLength(before)
})
