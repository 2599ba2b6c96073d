import { buildSettings } from '../../../sandbox/build_settings'
import { stateAfter, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../sandbox/test_users'
import { sessionBloc } from '../../authentication/session_bloc'
import { installBuildSettings } from '../../session/build_settings'
import { sharedPrefs } from '../../session/shared_prefs'
import { userRepository } from '../../session/user_repository'
import { cartTotalBloc } from '../../state/cart_total_bloc'
import { AccountSwitched, LinkBloc, LinkFetched, type LinkState } from './link_bloc'

const sandbox = useSandbox()

beforeEach(async () => {
  useApp('dna')
  await userRepository.endSession()
  await sharedPrefs.update({ locale: null })
  userRepository.isVelmorScanReady = false
})

function useApp(app: 'dna' | 'care'): void {
  installBuildSettings(buildSettings(Number(new URL(sandbox.url).port), app))
}

const startAs = {
  'new user': async () => {},
  guest: continueAsGuest,
  member: () => signInAs('member@velmor.example'),
  'member without kit': () => signInAs('nokit@velmor.example'),
  'member in the laboratory': () => signInAs('lab@velmor.example'),
  'member without profile': async () => {
    await signInAs('member@velmor.example')
    await userRepository.update({ profileId: null, kitCode: null, kitId: null })
  },
}

function openLink(link: string, bloc = new LinkBloc()): Promise<LinkState> {
  return stateAfter(bloc, new LinkFetched({ path: link }), ({ status }) => status !== 'initial')
}

async function targetOf(link: string): Promise<readonly unknown[]> {
  const { status, target } = await openLink(link)
  return target ? [target.route, target.values] : [status]
}

const [feed, report, shop, profile] = ['feed', 'report', 'marketplace', 'profile'].map((tab) => ['/dashboard', { tab }])

test.each<[keyof typeof startAs, string, readonly unknown[] | undefined]>([
  ['member', '/dashboard/3', ['/dashboard', { tab: 3 }]],
  ['member', '/dashboard/x', ['/dashboard', { tab: 0 }]],
  ['member', '/feed', feed],
  ['member', 'feed/42', ['/feed', { id: '42' }]],
  ['guest', 'velmordna://app/feed/42', ['/feed', { id: '42' }]],
  ['member', '/login', report],
  ['member', '/nonsense/%E0%A4%A', report],
  ['member', '', report],
  ['member', 'https://foreign.example/feed/42', report],
  ['new user', '/feed/42', ['/login', {}]],
  ['member', '/th/feed/42', ['/feed', { id: '42' }]],
  ['guest', '/forgot-password', ['/forgot-password', {}]],
  ['member', '/vitamin-calendar/3?day=5', ['/care-vitamin-schedule-page', { cycleId: 3, day: 5 }]],
  ['member', '/redirect?path=/vitamin-calendar/3', ['/care-vitamin-schedule-page', { cycleId: 3, day: -1 }]],
  ['member', '/vitamin-calendar/soon', ['failure']],

  ['guest', '/marketplace', shop],
  ['guest', '/marketplace/other', shop],
  ['guest', '/marketplace/product', shop],
  ['guest', '/marketplace/product/123', shop],
  ['guest', '/marketplace/product/home-kit', ['/marketplace/product', { productKey: 'home-kit' }]],
  ['guest', '/marketplace/products/home-kit', ['/marketplace/product', { productKey: 'home-kit' }]],
  ['guest', '/marketplace/cart', ['/marketplace/cart', { fromDeepLink: true }]],
  ['guest', '/coupon', shop],
  ['guest', '/coupon/ABC', ['/marketplace/coupon-page', { couponCode: 'ABC', hideBottomAction: false }]],
  ['guest', '/coupons/ABC', ['/marketplace/coupon-page', { couponCode: 'ABC', hideBottomAction: false }]],
  ['member', '/my-coupons', ['/marketplace/my-coupons', {}]],
  ['member', '/upgrade-package', ['/upgrade-package', {}]],
  ['guest', '/refer-friends', report],
  ['member', '/refer-friends', ['/referral-page', {}]],
  ['guest', '/my-qr-korva', profile],
  ['member without kit', '/my-qr-korva', profile],
  ['member', '/my-qr-korva', ['/my-qr-korva', { fromDeepLink: true }]],
  ['member', '/velmor-coins-page', ['/velmor-coins-page', {}]],

  ['member', '/report', report],
  ['guest', '/report/sleep', ['/sample-report', { productKey: 'sleep', title: 'Sleep' }]],
  ['guest', '/report/unknown', report],
  ['member without kit', '/report/sleep', ['/sample-report', { productKey: 'sleep', title: 'Sleep' }]],
  ['member without profile', '/report/sleep', report],
  ['member in the laboratory', '/report/sleep', report],
  ['member', '/report/unknown', report],
])('for a %s, the link %s opens the right screen', async (who, link, expected) => {
  await startAs[who]()
  expect(await targetOf(link)).toEqual(expected)
})

test('opens a report, or one of its chapters, for the kit and in the language of the member', async () => {
  await startAs.member()
  await sharedPrefs.update({ locale: 'th' })
  const api = `${sandbox.url}/api/report/sleep`
  const report = { title: 'การนอนหลับ', productKey: 'sleep' }
  expect(await targetOf('/report/sleep')).toEqual(['/view-report', { ...report, url: `${api}/VD24A10387/th` }])
  expect(await targetOf('/report/sleep/a%2Fb')).toEqual([
    '/view-report',
    { ...report, url: `${api}/a%2Fb/VD24A10387/th` },
  ])
})

test('opens the packages of the menu scan', async () => {
  await startAs.member()
  expect(await targetOf('/velmor-scan/package')).toEqual([
    '/velmor-scan',
    { fromDeepLink: true, selectedPackage: true },
  ])
})

describe('scanned coupon', () => {
  const apply = '/api/coupons/code/apply'
  const couponPage = ['/marketplace/coupon-page', { couponCode: 'WELCOME100', hideBottomAction: false }]

  test.each(['guest', 'member'] as const)('is applied once for a %s', async (who) => {
    await startAs[who]()
    expect(await targetOf('/coupon-scan/WELCOME100?metadata=3')).toEqual(couponPage)
    expect(sandbox.requests(apply).map(({ body }) => body)).toEqual([
      { couponCode: 'WELCOME100', metadata: 3, method: 'DEEP_LINK' },
    ])
  })

  test.each([
    ['new user', '/dna-on-boarding-page'],
    ['member without profile', '/switch-profile'],
  ] as const)('is stored for later for a %s', async (who, route) => {
    await startAs[who]()
    expect(await targetOf('/coupon-scan/WELCOME100')).toEqual([route, {}])
    expect(sessionBloc().state.couponCode).toBe('WELCOME100')
    expect(sandbox.requests(apply)).toEqual([])
  })

  test('opens for a guest although the server refuses to add it', async () => {
    await startAs.guest()
    sandbox.addFaults({ path: apply, body: { status: 'error', data: { couponCode: 'WELCOME100' } } })
    expect(await targetOf('/coupon-scan/WELCOME100')).toEqual(couponPage)
  })

  test.each(['guest', 'member'] as const)('shows an error to a %s if it is invalid', async (who) => {
    await startAs[who]()
    expect(await targetOf('/coupon-scan/OLD')).toEqual([
      '/dashboard',
      { tab: 'marketplace', dialogArguments: expect.objectContaining({ message: 'This coupon does not exist.' }) },
    ])
  })
})

describe('cart link', () => {
  const cartPath = '/api/marketplace/cart/items'
  const linkFor = (products: unknown) =>
    `/marketplace/update-cart?products=${encodeURIComponent(JSON.stringify(products))}`

  test('fills the cart once, and opens the checkout', async () => {
    await startAs.member()
    const products = [
      { productId: 3, quantity: 1 },
      { productId: 5, quantity: 2 },
    ]
    expect(await targetOf(linkFor(products))).toEqual(['/marketplace/checkout', { fromDeepLink: true, products }])
    const cartDetail = [
      { product_id: 3, quantity: 1 },
      { product_id: 5, quantity: 2 },
    ]
    expect(sandbox.requests(cartPath).map(({ body }) => body)).toEqual([{ profileId: 2001, cartDetail }])
    expect(cartTotalBloc().state.items).toBe(2)
  })

  test.each([
    ['/marketplace/update-cart'],
    ['/marketplace/update-cart?products=[{'],
    [linkFor([])],
    [linkFor([{ productId: 3, quantity: 0 }])],
    [linkFor([{ productId: '3', quantity: 1 }])],
    [linkFor(Array(51).fill({ productId: 3, quantity: 1 }))],
  ])('does not change the cart if the products are invalid: %s', async (link) => {
    await startAs.member()
    expect(await openLink(link)).toMatchObject({ status: 'failure', canRetry: false })
    expect(sandbox.requests(cartPath)).toEqual([])
  })

  test.each([200, 400])('shows why the server rejects the products with HTTP %i', async (status) => {
    await startAs.member()
    sandbox.addFaults({ path: cartPath, status, body: { status: 'error', message: 'Sold out' } })
    const dialogArguments = expect.objectContaining({ message: 'Sold out' })
    expect(await targetOf(linkFor([{ productId: 3, quantity: 1 }]))).toEqual([
      '/dashboard',
      { tab: 'marketplace', dialogArguments },
    ])
  })

  test('can be retried after a server error', async () => {
    await startAs.member()
    sandbox.addFaults({ path: cartPath, status: 500, times: 1 })
    const bloc = new LinkBloc()
    const link = linkFor([{ productId: 3, quantity: 1 }])
    expect(await openLink(link, bloc)).toMatchObject({ status: 'failure', canRetry: true })
    expect(await openLink(link, bloc)).toMatchObject({ target: { route: '/marketplace/checkout' } })
  })

  test('opens the login page if the session has ended', async () => {
    await startAs.member()
    sandbox.changeState({ tokens: { 'member@velmor.example': 'revoked' } })
    expect(await targetOf(linkFor([{ productId: 3, quantity: 1 }]))).toEqual(['/login', {}])
  })
})

describe('Care activation link', () => {
  const checkout = {
    selectedPackage: { name: 'silver' },
    selectedCycle: 3,
    selectedProfileId: 2009,
    discountCode: 'WELCOME10',
    forceCheckout: true,
  }
  const target = { route: '/care-subscription', values: checkout }
  beforeEach(() => useApp('care'))

  test.each(['new user', 'guest'] as const)('signs the customer in on the device of a %s', async (who) => {
    await startAs[who]()
    expect(await openLink('/care-register/NEWCARE')).toMatchObject({ status: 'success', target })
    expect(userRepository).toMatchObject({ memberId: 1006, profileId: 2009, publicAccountToken: null })
    await untilIdle()
    expect(sandbox.requests('/api/users/v2/select-profile')).toHaveLength(1)
  })

  test('can be retried after a lost connection', async () => {
    sandbox.addFaults({ path: '/api/care', drop: true, times: 1 })
    const bloc = new LinkBloc()
    expect(await openLink('/care-register/NEWCARE', bloc)).toMatchObject({ status: 'failure', canRetry: true })
    expect(await openLink('/care-register/NEWCARE', bloc)).toMatchObject({ status: 'success', target })
  })

  test('asks before it signs out another member', async () => {
    await startAs.member()
    const { token } = userRepository
    const bloc = new LinkBloc()
    const confirmation = await openLink('/care-register/NEWCARE', bloc)
    expect(confirmation).toMatchObject({ status: 'otherAccount', otherAccount: expect.stringContaining('@') })
    expect(userRepository.token).toBe(token)
    const result = await stateAfter(bloc, new AccountSwitched(), ({ status }) => status !== 'initial')
    expect(result).toMatchObject({ status: 'success', target })
    expect(userRepository).toMatchObject({ memberId: 1006, profileId: 2009 })
  })

  test('keeps the session if the customer is already signed in, but selects the profile of the link', async () => {
    await startAs['member without kit']()
    const { token } = userRepository
    expect(await targetOf('/care-register/KNOWNCARE')).toMatchObject([
      '/care-subscription',
      { selectedProfileId: 2005 },
    ])
    expect(userRepository.token).toBe(token)
    const selected = sandbox.requests('/api/users/v2/select-profile').map(({ body }) => body)
    expect(selected).not.toContainEqual({ profileId: 2005 })

    await userRepository.update({ profileId: null })
    await openLink('/care-register/KNOWNCARE')
    expect(userRepository).toMatchObject({ token, profileId: 2005 })
  })

  test.each([
    ['/care-register', {}],
    ['/care-register/UNKNOWN', {}],
    ['/care-register/NEWCARE', { path: '/api/care/packages', status: 500 }],
    ['/care-register/NEWCARE', { path: '/api/care/packages', body: { status: 'success', data: [] } }],
    ['/care-register/NEWCARE', { path: '/api/users/account', body: { status: 'error' } }],
  ])('keeps the current session if data is missing: %s, %j', async (link, fault) => {
    await startAs.member()
    const { token } = userRepository
    if ('path' in fault) sandbox.addFaults(fault)
    expect((await openLink(link)).status).toBe('failure')
    expect(userRepository).toMatchObject({ token, memberId: 1001 })
  })

  test('opens the Care tab for links of the DNA app', async () => {
    await startAs.member()
    expect(await targetOf('/report/sleep')).toEqual(['/dashboard', { tab: 'care' }])
    expect(await targetOf('/care-select-package')).toEqual(['/care-select-package', {}])
  })
})
