import { stateAfter, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../sandbox/test_users'
import type { PagedState } from '../../api/paged_list'
import { phone } from '../../platform/phone'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import {
  type Notification,
  NotificationBloc,
  NotificationFetched,
  NotificationLoadMore,
  UpdateRead,
} from './notification_bloc'

const sandbox = useSandbox()

const isLoaded = ({ status }: PagedState<Notification>) => status === 'success'
const isSettled = ({ nextPage }: PagedState<Notification>) => nextPage === 'success' || nextPage === 'failure'
const unreadIn = (bloc: NotificationBloc) => bloc.state.items.filter(({ isRead }) => !isRead).length

async function openList(): Promise<NotificationBloc> {
  const bloc = new NotificationBloc()
  await stateAfter(bloc, new NotificationFetched(), isLoaded)
  return bloc
}

const users = [
  {
    name: 'a guest',
    signIn: continueAsGuest,
    unread: 1,
    unreadElsewhere: 0,
    call: '/api/guest/notification-updateIsRead',
  },
  {
    name: 'a member',
    signIn: () => signInAs('member@velmor.example'),
    unread: 2,
    unreadElsewhere: 1,
    call: '/api/notifications/updateIsRead',
  },
]

test.each(users)('lists each notification once for $name, despite a failed request', async ({ signIn }) => {
  await signIn()
  const bloc = await openList()
  sandbox.changeState({ newMessage: 'Just in' })
  await stateAfter(bloc, new NotificationLoadMore(), isSettled)
  sandbox.addFaults({ path: '/api', drop: true, times: 1 })
  expect((await stateAfter(bloc, new NotificationLoadMore(), isSettled)).nextPage).toBe('failure')
  expect(bloc.state.items).toHaveLength(19)
  const [first] = bloc.state.items
  const nextPage = stateAfter(bloc, new NotificationLoadMore(), isSettled)
  bloc.add(new UpdateRead({ id: first?.id ?? 0 }))
  await nextPage
  await stateAfter(bloc, new NotificationLoadMore(), isSettled)
  expect(bloc.state.items.map(({ notificationId }) => notificationId)).toEqual(
    Array.from({ length: 30 }, (_, index) => 41 - index),
  )
  expect(bloc.state.items[0]?.isRead).toBe(true)
})

test.each(users)('updates the unread counts of $name', async ({ signIn, unread, unreadElsewhere, call }) => {
  await signIn()
  const bloc = await openList()
  expect(unreadIn(bloc)).toBe(unread)
  const id = bloc.state.items[0]?.id ?? 0
  bloc.add(new UpdateRead({ id }))
  expect(unreadIn(bloc)).toBe(unread - 1)
  bloc.add(new UpdateRead({ id }))
  await untilIdle()
  expect(sandbox.requests(call)).toMatchObject([{ body: { notificationId: id } }])
  expect(notificationSummaryBloc().state).toEqual({ profile: unread - 1, account: unread - 1 + unreadElsewhere })
  expect(phone.badge()).toBe(unread - 1 + unreadElsewhere)
  expect(unreadIn(await openList())).toBe(unread - 1)
})

test('shows a read notification as unread again only if the server rejects the change', async () => {
  await signInAs('member@velmor.example')
  const bloc = await openList()
  const id = bloc.state.items[0]?.id ?? 0
  const call = '/api/notifications/updateIsRead'
  const release = sandbox.hold(call, { times: 1 })
  bloc.add(new UpdateRead({ id }))
  await stateAfter(bloc, new NotificationFetched(), isLoaded)
  expect(unreadIn(bloc)).toBe(1)
  release()

  sandbox.addFaults({ path: call, body: { status: 'error' } })
  bloc.add(new UpdateRead({ id: bloc.state.items[1]?.id ?? 0 }))
  expect(unreadIn(bloc)).toBe(0)
  await untilIdle()
  await stateAfter(bloc, new NotificationFetched(), isLoaded)
  expect(unreadIn(bloc)).toBe(1)
})

test('lists notifications without an ID, and marks them as read only in the app', async () => {
  await signInAs('member@velmor.example')
  const data = [{ title: 'Hello' }, { title: 'Your report', notificationId: 7 }]
  sandbox.addFaults({ path: '/api/notifications/getByUserInfo/', body: { status: 'success', data } })
  const bloc = await openList()
  expect(bloc.state.items).toMatchObject(data)
  bloc.add(new UpdateRead({ id: bloc.state.items[1]?.id ?? 0 }))
  await untilIdle()
  expect(unreadIn(bloc)).toBe(1)
  expect(sandbox.requests('/api/notifications/updateIsRead')).toEqual([])
})

test('reports the reason if the server refuses to send the notifications', async () => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/notifications/getByUserInfo/', body: { status: 'pending', message: 'Not now' } })
  const bloc = new NotificationBloc()
  const { errorMessage } = await stateAfter(bloc, new NotificationFetched(), ({ status }) => status === 'failure')
  expect(errorMessage).toBe('Not now')
})
