import { untilIdle, useSandbox } from '../../sandbox/test_helpers'
import { phone } from '../platform/phone'
import { userRepository } from '../session/user_repository'
import { NotificationSummaryBloc } from './notification_summary_bloc'

const sandbox = useSandbox()
const member = { token: 'a-token', memberId: 1001, profileId: 2001, kitId: 3001 }
const memberCall = '/api/notifications/summary/'

beforeEach(() => userRepository.beginSession(member))

function mockResponse(profileNotifications: unknown, accountNotifications: unknown, status = 'success'): void {
  sandbox.addFaults({ path: '/api', body: { status, data: [{ profileNotifications, accountNotifications }] } })
}

async function refresh(bloc: NotificationSummaryBloc): Promise<object> {
  const before = sandbox.requests().length
  bloc.getNotificationSummary()
  if (userRepository.getToken()) while (sandbox.requests().length === before) await untilIdle()
  await untilIdle()
  return { ...bloc.state, badge: phone.badge() }
}

test('updates the numbers, and shows the number of the account on the app icon', async () => {
  const bloc = new NotificationSummaryBloc()
  const showBadge = jest.spyOn(phone, 'showBadge')
  mockResponse('2', '5')
  expect(await refresh(bloc)).toEqual({ profile: 2, account: 5, badge: 5 })
  expect(sandbox.requests(memberCall)).toMatchObject([{ body: { kitId: 3001, memberId: 1001, profileId: 2001 } }])
  mockResponse('abc', '5')
  expect(await refresh(bloc)).toEqual({ profile: 0, account: 5, badge: 5 })
  expect(showBadge).toHaveBeenCalledTimes(1)

  bloc.setProfileNotifications(3)
  expect(bloc.state).toEqual({ profile: 3, account: 5 })
  mockResponse('0', '0', 'error')
  expect(await refresh(bloc)).toEqual({ profile: 3, account: 5, badge: 5 })
  sandbox.addFaults({ path: '/api', body: { status: 'success', data: [] } })
  expect(await refresh(bloc)).toEqual({ profile: 3, account: 5, badge: 5 })
  mockResponse(null, '0')
  expect(await refresh(bloc)).toEqual({ profile: 0, account: 0, badge: 0 })
})

test('removes an old number from the app icon', async () => {
  phone.showBadge(7)
  mockResponse('0', '0')
  expect(await refresh(new NotificationSummaryBloc())).toEqual({ profile: 0, account: 0, badge: 0 })
})

test('loads the numbers of a guest, and resets them after signing out', async () => {
  const bloc = new NotificationSummaryBloc()
  await userRepository.beginSession({ publicAccountToken: 'guest-token' })
  mockResponse('1', '1')
  expect(await refresh(bloc)).toEqual({ profile: 1, account: 1, badge: 1 })
  expect(sandbox.requests()).toMatchObject([
    { path: '/api/guest/notifications-summary/', body: null, headers: { 'x-access-token': 'guest-token' } },
  ])
  await userRepository.endSession()
  expect(await refresh(bloc)).toEqual({ profile: 0, account: 0, badge: 0 })
})

test('resets the numbers of a guest when a member signs in', async () => {
  const bloc = new NotificationSummaryBloc()
  await userRepository.beginSession({ publicAccountId: 'a-guest', publicAccountToken: 'guest-token' })
  mockResponse('1', '1')
  await refresh(bloc)
  await userRepository.beginSession(member)
  mockResponse('0', '0', 'error')
  expect(await refresh(bloc)).toEqual({ profile: 0, account: 0, badge: 0 })
})

test('ignores a response if another profile is selected meanwhile', async () => {
  const bloc = new NotificationSummaryBloc()
  mockResponse('2', '5')
  bloc.getNotificationSummary()
  await userRepository.update({ profileId: 2002 })
  await untilIdle()
  expect(bloc.state).toEqual({ profile: 0, account: 0 })
})
