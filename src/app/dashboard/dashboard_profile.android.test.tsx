import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { userRepository } from '../../session/user_repository'
import { installRoutes, pop, push } from '../../ui/navigation/navigation'
import { Navigator } from '../../ui/navigation/navigator'
import '../../ui/texts'
import { useDashboardProfile } from './dashboard_profile'

jest.mock('../../platform/text_store', () => require('../../platform/text_store.node'))
jest.mock('../../telemetry/error_log', () => ({ logError: jest.fn() }))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn() }) }))

function Dashboard() {
  const { profileId, hasChanged } = useDashboardProfile()
  return <Text>{`${hasChanged ? 'new ' : ''}profile ${profileId}`}</Text>
}

test('switches to the selected profile when the page above closes, and ignores a sign-out', async () => {
  installRoutes((route) => ({
    route,
    screenName: route,
    transition: 'standard',
    load: async () => (route === '/dashboard' ? Dashboard : () => null),
    values: {},
  }))
  const selectProfile = (profileId: number | null) => act(async () => void userRepository.update({ profileId }))
  await selectProfile(1)
  render(<Navigator firstRoute="/dashboard" onPageShown={() => {}} />)
  await screen.findByText('profile 1')

  await act(async () => void push('/switch-profile'))
  await selectProfile(2)
  expect(screen.getByText('profile 1', { includeHiddenElements: true })).toBeTruthy()
  await act(async () => pop())
  expect(screen.getByText('new profile 2')).toBeTruthy()
  await selectProfile(null)
  expect(screen.getByText('new profile 2')).toBeTruthy()
})
