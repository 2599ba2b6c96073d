import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { BackHandler, DeviceEventEmitter, Text } from 'react-native'
import {
  installRoutes,
  isInFront,
  navigator,
  pop,
  popUntil,
  popWith,
  push,
  pushNamed,
  redirectTo,
  replace,
  replaceAll,
  setResult,
} from './navigation'
import { Navigator } from './navigator'
import '../texts'

jest.mock('../../telemetry/error_log', () => ({ logError: jest.fn() }))
jest.mock('../../core/console_log', () => ({ initLogger: () => ({ info: jest.fn() }) }))

const onOpen = jest.fn()
const onPageShown = jest.fn()
const leaveApp = jest.spyOn(BackHandler, 'exitApp')
const pressBack = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
const stack = (): unknown[] => navigator.getRootState()?.routes ?? []
let isOnline = true

beforeEach(async () => {
  installRoutes((route, values) => ({
    route,
    screenName: route,
    transition: 'standard',
    isHome: route === '/dashboard',
    load: async () => {
      if (!isOnline) throw new Error('no network')
      return () => <Text>{route}</Text>
    },
    values: Object(values),
    onOpen: () => onOpen(route),
  }))
  render(<Navigator firstRoute="/dashboard" onPageShown={onPageShown} />)
  await screen.findByText('/dashboard')
  jest.clearAllMocks()
})

test('opens only one page after a double tap, and keeps its arguments out of the navigation state', async () => {
  const results = await act(async () => {
    const password = { currentPassword: 'secret' }
    return [push('/change-password', password), push('/change-password', password)]
  })
  expect(stack()).toHaveLength(2)
  expect(JSON.stringify(stack())).not.toContain('secret')
  expect(onOpen).toHaveBeenCalledTimes(1)
  await pressBack()
  expect(await Promise.all(results)).toEqual([undefined, undefined])
  expect(onPageShown.mock.calls).toEqual([['/change-password'], ['/dashboard']])
  expect(leaveApp).not.toHaveBeenCalled()
  await pressBack()
  expect(leaveApp).toHaveBeenCalledTimes(1)
})

test('opens only one page after a double tap on a link, even if the link has redirected after the first tap', async () => {
  const link = { route: '/link', values: { path: '/feed/42' } } as const
  await act(async () => void push(link.route, link.values))
  await act(async () => redirectTo({ route: '/feed', values: { id: '42' } }, link))
  await act(async () => void push(link.route, link.values))
  expect(stack()).toHaveLength(2)
  expect(screen.getByText('/feed')).toBeVisible()
})

test('resolves `push` with the result of the page, whichever way the page closes', async () => {
  let [comments, feed]: Promise<unknown>[] = []
  await act(async () => {
    feed = push('/feed', { id: '1' })
  })
  await act(async () => replace('/profile'))
  expect(await feed).toBeUndefined()
  await act(async () => {
    comments = push('/feed-comment', { id: '1' })
  })
  await act(async () => popWith('/feed-comment', 5))
  await act(async () => popWith('/feed-comment', 6)) // a double tap must not close the page below
  expect(await comments).toBe(5)
  expect(stack()).toHaveLength(2)

  await act(async () => {
    comments = push('/feed-comment', { id: '1' })
  })
  setResult('/feed-comment', 7)
  await pressBack()
  expect(await comments).toBe(7)
})

test('keeps the lowest page open until `replaceAll` replaces it', async () => {
  await act(async () => void push('/feed'))
  await act(async () => void push('/profile'))
  await act(async () => popUntil((route) => route === '/feed'))
  expect(screen.getByText('/feed')).toBeVisible()
  await act(async () => popUntil((route) => route === '/register'))
  await act(async () => pop())
  expect(screen.getByText('/dashboard')).toBeVisible()
  await act(async () => void push('/feed'))
  await act(async () => replaceAll('/login'))
  expect(stack()).toHaveLength(1)
  expect(screen.getByText('/login')).toBeVisible()
})

test('removes all other pages when the dashboard opens', async () => {
  const link = { route: '/link', values: { path: '/dashboard/2' } } as const
  await act(async () => void push(link.route, link.values))
  await act(async () => redirectTo({ route: '/dashboard', values: { tab: 'marketplace' } }, link))
  expect(stack()).toHaveLength(1)
  await act(async () => void push('/feed'))
  await act(async () => void pushNamed('/dashboard', { reqIndex: 2 }))
  expect(stack()).toHaveLength(1)
})

test('recognizes the page that a link has opened', async () => {
  const link = { route: '/link', values: { path: '/feed/42' } } as const
  await act(async () => replaceAll(link.route, link.values))
  await act(async () => redirectTo({ route: '/feed', values: { id: '42' } }, link))
  expect([isInFront(link), isInFront({ ...link, values: { path: '/feed/43' } })]).toEqual([true, false])
})

test('retries a screen that failed to load', async () => {
  isOnline = false
  await act(async () => void push('/feed'))
  expect(screen.queryByText('/feed')).toBeNull()
  isOnline = true
  await act(async () => fireEvent.press(screen.getByRole('button')))
  expect(screen.getByText('/feed')).toBeVisible()
})
