import { buildSettings } from '../../../sandbox/build_settings'
import { stateAfter, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { installBuildSettings } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DashboardBloc, Initial } from '../../state/dashboard_bloc'
import { TabControllers } from '../../state/tab_controllers'
import { tapTab } from './tab_taps'

const sandbox = useSandbox()

test.each([
  [false, 1],
  [true, 0],
])('if isPremium is %s, a tap on a tab requests the payment status %i times', async (isPremium, times) => {
  await signInAs('member@velmor.example')
  await userRepository.update({ isPremium })
  const dashboard = new DashboardBloc()
  tapTab('profile', new TabControllers(dashboard))
  expect(dashboard.state.currentTab).toBe('profile')
  await untilIdle()
  expect(sandbox.requests('/api/payment/upgrade-package-status')).toHaveLength(times)
})

test('opens the Care tab while the status of the consultation payment is loading', async () => {
  installBuildSettings(buildSettings(Number(new URL(sandbox.url).port), 'care'))
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/care/pre-consult', hang: true })
  const dashboard = new DashboardBloc()
  await stateAfter(dashboard, new Initial({ tab: 'feed' }), ({ status }) => status === 'success')
  tapTab('care', new TabControllers(dashboard))
  expect(dashboard.state.currentTab).toBe('care')
})
