import { untilIdle, useSandbox } from '../../../sandbox/for_tests'
import { signInAs } from '../../../sandbox/visitors'
import { userRepository } from '../../session/user_repository'
import { DashboardBloc } from '../../state/dashboard_bloc'
import { TabControllers } from '../../state/tab_controllers'
import { tapTab } from './tab_taps'

const sandbox = useSandbox()

test.each([
  [false, 1],
  [true, 0],
])('of a member whose premium is %s, a tap on a tab asks for the payment %i times', async (isPremium, times) => {
  await signInAs('member@velmor.example')
  await userRepository.update({ isPremium })
  const dashboard = new DashboardBloc()
  tapTab('profile', new TabControllers(dashboard))
  expect(dashboard.state.currentTab).toBe('profile')
  await untilIdle()
  expect(sandbox.requests('/api/payment/upgrade-package-status')).toHaveLength(times)
})
