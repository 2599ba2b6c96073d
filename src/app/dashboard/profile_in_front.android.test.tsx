import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { userRepository } from '../../session/user_repository'
import { installRoutes, pop, push } from '../../ui/navigation/navigation'
import { Navigator } from '../../ui/navigation/navigator'
import '../../ui/texts'
import { useProfileInFront } from './profile_in_front'

jest.mock('../../platform/text_store', () => require('../../platform/text_store.node'))
jest.mock('../../telemetry/error_log', () => ({ logError: jest.fn() }))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn() }) }))

function Dashboard() {
  const { profileId, hasChanged } = useProfileInFront()
  return <Text>{`${hasChanged ? 'now ' : ''}of ${profileId}`}</Text>
}

test('the dashboard belongs to whoever was chosen above it, and to nobody new after a sign-out', async () => {
  installRoutes((route) => ({
    route,
    screenName: route,
    transition: 'standard',
    load: async () => (route === '/dashboard' ? Dashboard : () => null),
    values: {},
  }))
  const choose = (profileId: number | null) => act(async () => void userRepository.update({ profileId }))
  await choose(1)
  render(<Navigator firstRoute="/dashboard" onPageShown={() => {}} />)
  await screen.findByText('of 1')

  await act(async () => void push('/switch-profile'))
  await choose(2)
  expect(screen.getByText('of 1', { includeHiddenElements: true })).toBeTruthy()
  await act(async () => pop())
  expect(screen.getByText('now of 2')).toBeTruthy()
  await choose(null)
  expect(screen.getByText('now of 2')).toBeTruthy()
})
