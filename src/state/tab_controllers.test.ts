import { buildSettings } from '../../sandbox/build_settings'
import { Bloc, EventOf } from '../core/bloc'
import { installBuildSettings } from '../session/build_settings'
import { DashboardBloc } from './dashboard_bloc'
import { type RefreshOccasion, type TabController, TabControllers } from './tab_controllers'

class Loaded extends EventOf<ListBloc> {}
class ListBloc extends Bloc<{ readonly status: 'inProgress' | 'success'; readonly loads: number }> {
  constructor(status: 'inProgress' | 'success' = 'success') {
    super({ status, loads: 0 })
    this.on(Loaded, (_, emit) => emit({ loads: this.state.loads + 1 }))
  }
}

const listWith = (...reloadsOn: RefreshOccasion[]): TabController<ListBloc> => ({
  create: () => new ListBloc(),
  load: () => new Loaded(),
  reloadsOn,
})

afterEach(() => jest.useRealTimers())

test('shares controllers between tabs, reloads them when necessary, and closes them with the dashboard', () => {
  installBuildSettings(buildSettings(4000, 'dna'))
  jest.useFakeTimers()
  const [feed, shop, cart] = [
    listWith('tabTapped', 'appResumed', 'countryChanged'),
    listWith('appResumed', 'countryChanged'),
    listWith('countryChanged'),
  ]
  const controllers = new TabControllers(new DashboardBloc())
  const open = controllers.get(feed)
  expect(controllers.get(feed)).toBe(open)
  controllers.get(shop)
  const loads = () => [feed, shop].map((list) => controllers.get(list).state.loads)
  expect(loads()).toEqual([1, 1])

  jest.advanceTimersByTime(120_000)
  expect([controllers.refreshIfOutdated('appResumed'), loads()]).toEqual([false, [1, 1]])
  jest.advanceTimersByTime(1)
  expect([controllers.refreshIfOutdated('tabTapped'), loads()]).toEqual([true, [2, 1]])
  expect([controllers.refreshIfOutdated('appResumed'), loads()]).toEqual([false, [2, 1]])
  controllers.refresh('countryChanged')
  expect(loads()).toEqual([3, 2])
  expect(controllers.get(cart).state.loads).toBe(1)

  controllers.close()
  expect([open.isClosed, controllers.dashboard.isClosed]).toEqual([true, true])
})

test('does not load the shop again if it is still loading when the customer returns', () => {
  installBuildSettings(buildSettings(4000, 'dna'))
  const controllers = new TabControllers(new DashboardBloc())
  const lists = (['inProgress', 'success'] as const).map((status) =>
    controllers.get({ ...listWith('shopReopened'), create: () => new ListBloc(status) }),
  )
  controllers.refresh('shopReopened')
  expect(lists.map(({ state }) => state.loads)).toEqual([1, 2])
  controllers.close()
})
