import { buildSettings } from '../../sandbox/build_settings'
import { untilIdle, useSandbox } from '../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../sandbox/test_users'
import { SessionUpdated, sessionBloc } from '../authentication/session_bloc'
import { phone } from '../platform/phone'
import { type AppName, installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import {
  BannerClosed,
  CheckUpgradePayment,
  CreateAnnouncementHistoryEvent,
  DashboardBloc,
  DashboardResumed,
  dialogAnnouncementContents,
  GetFeatureEnable,
  Initial,
  isVelmorScanVisible,
  PageTapped,
  UpgradePackageIsViewed,
  velmorScanTooltip,
} from './dashboard_bloc'
import type { DashboardTab } from './dashboard_tabs'

const sandbox = useSandbox()
const privacy = '/api/ai/food-suggest/privacy'

const blocs: DashboardBloc[] = []
afterEach(() => {
  for (const bloc of blocs.splice(0)) bloc.close()
})
beforeEach(async () => {
  await userRepository.endSession()
  userRepository.fcmToken = null
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  sessionBloc().add(new SessionUpdated())
})

async function settled(bloc: DashboardBloc): Promise<DashboardBloc> {
  for (let seen = -1; seen < sandbox.requests().length || bloc.state.status !== 'success'; await untilIdle()) {
    seen = sandbox.requests().length
  }
  return bloc
}

function open({
  app = 'dna',
  tab = 'feed',
}: {
  app?: AppName
  tab?: DashboardTab | number
} = {}): Promise<DashboardBloc> {
  installBuildSettings(buildSettings(Number(new URL(sandbox.url).port), app))
  const bloc = new DashboardBloc()
  blocs.push(bloc)
  bloc.add(new Initial({ tab }))
  return settled(bloc)
}

const requestedPaths = () => sandbox.requests().map(({ path }) => path.replace('/api/', ''))

test('shows the menu scan when the kit is loaded after the dashboard has opened', async () => {
  await signInAs('member@velmor.example')
  const { kitId } = userRepository
  await userRepository.update({ kitId: null })
  const bloc = await open()
  expect(isVelmorScanVisible(bloc.state)).toBe(false)
  await userRepository.update({ kitId })
  expect(isVelmorScanVisible(bloc.state)).toBe(true)
  await untilIdle()
  expect(bloc.state.velmorScanPrivacyData).not.toBeNull()
})

test('shows the menu scan, its tour, announcements and the banner to members with a kit', async () => {
  await signInAs('member@velmor.example')
  const { state } = await open({ tab: 'report' })
  expect(state).toMatchObject({ currentTab: 'report', hasKit: true, showAnnouncementBanner: true, bannerId: 31 })
  expect(isVelmorScanVisible(state)).toBe(true)
  expect(userRepository.isVelmorScanReady).toBe(true)
  expect(state.velmorScanPrivacyData).not.toBeNull()
  expect(velmorScanTooltip(state)?.id).toBe(61)
  expect(dialogAnnouncementContents(state).map(({ id }) => id)).toEqual([62])
  expect(phone.events().at(-1)).toEqual({ screen: 'report_tab' })
})

test.each<[string, AppName, () => Promise<void>, string[]]>([
  ['a guest', 'dna', continueAsGuest, ['users/features', 'app-announcement', 'banners/getBanner']],
  [
    'a member of Care',
    'care',
    () => signInAs('care@velmor.example'),
    ['users/features', 'banners/getBanner', 'care/pre-consult/2007/payment-status'],
  ],
])('sends only the necessary requests for %s', async (_, app, startSession, paths) => {
  await startSession()
  const before = requestedPaths().length
  const { state } = await open({ app })
  expect(requestedPaths().slice(before).sort()).toEqual(paths.sort())
  expect(velmorScanTooltip(state)).toBeNull()
})

test('shows the tabs and the loaded data if other requests fail', async () => {
  await signInAs('member@velmor.example')
  const optional = [privacy, '/api/banners', '/api/payment', '/api/app-announcement']
  sandbox.addFaults(...optional.map((path) => ({ path, status: 500 })))
  expect(isVelmorScanVisible((await open()).state)).toBe(true)
  sandbox.addFaults({ path: '/api', drop: true })
  expect((await open()).state).toMatchObject({ status: 'success', hasKit: true, appFeatures: [] })
})

test('retries failed requests when the app returns to the foreground', async () => {
  await signInAs('member@velmor.example')
  const failing = ['/api/users/features', '/api/banners/getBanner']
  sandbox.addFaults(...failing.map((path) => ({ path, drop: true, times: 1 })))
  const bloc = await open()
  const seen = () => [isVelmorScanVisible(bloc.state), bloc.state.showAnnouncementBanner]
  expect(seen()).toEqual([false, false])
  for (const _ of [1, 2]) {
    bloc.add(new DashboardResumed())
    await settled(bloc)
    expect(seen()).toEqual([true, true])
  }
  expect(failing.map((path) => sandbox.requests(path).length)).toEqual([2, 2])
})

test.each([
  ['COMPLETED', { showPaymentCompletedDialog: true, showPaymentFailedDialog: false }, true],
  ['FAILED', { showPaymentCompletedDialog: false, showPaymentFailedDialog: true }, undefined],
  ['WAITING', { showPaymentCompletedDialog: false, showPaymentFailedDialog: false }, false],
  ['UPGRADED', { showPaymentCompletedDialog: false, showPaymentFailedDialog: false }, true],
  [false, { showPaymentCompletedDialog: false, showPaymentFailedDialog: false }, undefined],
])('handles the status %s of the payment for the premium upgrade', async (data, dialogs, isPremium) => {
  await signInAs('member@velmor.example')
  await userRepository.update({ isPremium: !isPremium, canUpgradePackage: true })
  sandbox.addFaults({ path: '/api/payment/upgrade-package-status', body: { status: 'success', data } })
  const bloc = await open()
  expect(bloc.state).toMatchObject(dialogs)
  expect(userRepository).toMatchObject({ isPremium: isPremium ?? true, canUpgradePackage: isPremium === undefined })

  bloc.add(new UpgradePackageIsViewed())
  expect(bloc.state).toMatchObject({ showPaymentCompletedDialog: false, showPaymentFailedDialog: false })
  await settled(bloc)
  expect(sandbox.requests('/api/payment/upgrade-package-isView')).toMatchObject([
    { headers: { 'kit-code': 'VD24A10387' } },
  ])
})

test('sends only one request at a time for the payment status', async () => {
  await signInAs('member@velmor.example')
  const bloc = new DashboardBloc()
  bloc.add(new Initial({ tab: 'feed' }))
  bloc.add(new CheckUpgradePayment())
  await settled(bloc)
  expect(sandbox.requests('/api/payment/upgrade-package-status')).toHaveLength(1)
})

test('opens the web shop instead of the shop tab for customers in Indonesia', async () => {
  await continueAsGuest()
  userRepository.setRegion({ key: 'ID', currency: 'IDR', countryCodes: ['ID'] })
  const before = phone.opened().length
  const bloc = await open({ tab: 'marketplace' })
  expect(bloc.state.currentTab).toBe('feed')
  bloc.add(new PageTapped({ tab: 'profile' }))
  bloc.add(new PageTapped({ tab: 'marketplace' }))
  expect(bloc.state.currentTab).toBe('profile')
  expect(phone.opened().slice(before)).toEqual(Array(2).fill(`${sandbox.url}/shop/shop/`))

  const care = await open({ app: 'care' })
  care.add(new PageTapped({ tab: 'subscription', forceOpenShippingAddress: true }))
  expect(care.state).toMatchObject({ currentTab: 'subscription', forceOpenShippingAddress: true })
})

test('opens the main tab if only the other app has the requested tab', async () => {
  await continueAsGuest()
  expect((await open({ app: 'care', tab: 'report' })).state.currentTab).toBe('care')
  expect((await open({ app: 'dna', tab: 'subscription' })).state.currentTab).toBe('report')
})

test.each([
  [true, 'TH', 'marketplace'],
  [false, 'TH', 'profile'],
  [false, 'ID', 'profile'],
])('opens the fourth tab, counting the menu scan only if it is shown: %s, in %s', async (velmorScan, key, tab) => {
  await signInAs('member@velmor.example')
  userRepository.setRegion({ key, currency: 'THB', countryCodes: [key] })
  sandbox.changeState({ features: { velmorScan } })
  userRepository.isVelmorScanReady = !velmorScan
  expect((await open({ tab: 3 })).state.currentTab).toBe(tab)
})

test('opens the shop if the user has opened a link with a coupon, unless the shop is disabled', async () => {
  await continueAsGuest()
  sessionBloc().add(new SessionUpdated({ couponCode: 'WELCOME100' }))
  expect((await open()).state.currentTab).toBe('marketplace')
  sandbox.changeState({ features: { marketplace: false } })
  expect((await open()).state.currentTab).toBe('feed')
  expect(sessionBloc().state.couponCode).toBeNull()
})

test('does not show closed banners and announcements again', async () => {
  await continueAsGuest()
  const bloc = await open()
  bloc.add(new BannerClosed())
  const save = sandbox.hold('/api/app-announcement/history')
  bloc.add(new CreateAnnouncementHistoryEvent({ announcementId: 63 }))
  await settled(bloc)
  expect(bloc.state.showAnnouncementBanner).toBe(false)
  const next = await open()
  save()
  const { state } = await settled(next)
  expect(state.showAnnouncementBanner).toBe(false)
  expect(dialogAnnouncementContents(state)).toEqual([])
})

test('applies changes of the feature switches while the dashboard is open', async () => {
  await signInAs('member@velmor.example')
  sandbox.changeState({ features: { velmorScan: false } })
  const bloc = await open()
  expect([isVelmorScanVisible(bloc.state), sandbox.requests(privacy).length]).toEqual([false, 0])
  sandbox.changeState({ features: { velmorScan: true } })
  for (const _ of [1, 2]) {
    bloc.add(new GetFeatureEnable())
    await settled(bloc)
  }
  expect([isVelmorScanVisible(bloc.state), sandbox.requests(privacy).length]).toEqual([true, 1])
})
