import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { readCards } from '../../../api/care/card'
import { userRepository } from '../../../session/user_repository'
import {
  CareBloc,
  CareCardClosed,
  CareConsultArchived,
  CarePageLoaded,
  CareRenewSubscription,
  type CareState,
  SkipConsultEvent,
  shouldRedirectToRegisterCarePage,
  shouldShowUpdateAddressCard,
} from './care_bloc'

const sandbox = useSandbox({ app: 'care' })
const siriporn = 'care@velmor.example'

let bloc: CareBloc
beforeEach(() => {
  bloc = new CareBloc(false)
})
afterEach(() => bloc.close())

const isLoaded = ({ status }: CareState) => status === 'success' || status === 'failure'
const load = () => stateAfter(bloc, new CarePageLoaded(), isLoaded)
const calls = () => sandbox.requests('/api/care').map(({ path }) => path.replace('/api/care/', ''))
const card = { hasCloseButton: true, cardName: 'newsCard' }
const serve = (...data: object[]) =>
  sandbox.addFaults({ path: '/api/care/card/all', body: { status: 'success', data } })

describe('CareBloc for members', () => {
  beforeEach(() => signInAs(siriporn))

  test('loads only the cards if there are any', async () => {
    serve({ ...card, id: 7 }, { ...card, id: 8 })
    expect(await load()).toMatchObject({ status: 'success', areCardsOn: true, cards: [{ id: 7 }, { id: 8 }] })
    expect(calls()).toEqual(['card/all'])
  })

  test.each<[string, CareState['cardFailure'], () => void]>([
    ['the server has no cards', undefined, () => serve()],
    ['the cards are disabled', undefined, () => sandbox.changeState({ features: { careCard: false } })],
    ['the cards fail to load', '', () => sandbox.addFaults({ path: '/api/care/card/all', status: 500 })],
    ['the feature flags fail to load', null, () => sandbox.addFaults({ path: '/api/users/features', drop: true })],
  ])('loads the subscription if %s', async (_, cardFailure, prepare) => {
    prepare()
    const state = await load()
    expect(state).toMatchObject({ status: 'success', cards: [], cardFailure })
    expect(state.subscriptionData).toMatchObject({ careMember: { id: 4001 } })
    expect(shouldRedirectToRegisterCarePage(state)).toBe(false)
  })

  test('does not wait for other requests before it loads the cards', async () => {
    bloc = new CareBloc(true)
    const release = sandbox.hold('/api/users')
    const loaded = load()
    await untilIdle()
    expect(calls()).toEqual(['card/all'])
    release()
    await loaded
  })

  test('keeps the cards enabled if the feature flags fail to load', async () => {
    serve({ ...card, id: 7 })
    await load()
    sandbox.addFaults({ path: '/api/users/features', drop: true })
    expect(await load()).toMatchObject({ status: 'success', areCardsOn: true })
  })

  test('finds a subscription or upgrade from another phone, unless the user has switched the profile', async () => {
    serve()
    for (const outdated of [{ careMemberId: null, carePackage: null }, { carePackage: 'standard' }] as const) {
      await userRepository.update(outdated)
      expect(await load()).toMatchObject({ subscriptionData: { careMember: { id: 4001 } } })
      expect(userRepository).toMatchObject({ careMemberId: 4001, carePackage: 'silver' })
    }
    const release = sandbox.hold('/api/users/account')
    const loaded = load()
    await userRepository.update({ profileId: 2001, careMemberId: null })
    release()
    await loaded
    expect(userRepository.careMemberId).toBeNull()
  })

  test('keeps the subscription if the account response is empty', async () => {
    serve()
    sandbox.addFaults({ path: '/api/users/account', body: { status: 'success', data: null } })
    expect(await load()).toMatchObject({ status: 'success', subscriptionData: { careMember: { id: 4001 } } })
    expect(userRepository.careMemberId).toBe(4001)
  })

  test('closes cards immediately, and loads the subscription after the last one', async () => {
    const cycle = { id: 8, cardName: 'changeStartDateCard', data: { cycleId: 12 } }
    serve({ ...card, id: 7, cardName: 'consultCard' }, { ...card, ...cycle })
    await load()
    bloc.add(new CareCardClosed({ id: 9 }))
    bloc.add(new CareCardClosed({ id: 7 }))
    expect(bloc.state.cards).toMatchObject([{ id: 8 }])
    serve()
    const state = await stateAfter(bloc, new CareCardClosed({ id: 8 }), isLoaded)
    expect(state).toMatchObject({ status: 'success', cards: [], subscriptionData: { careMember: { id: 4001 } } })
    const closed = sandbox.requests('/api/care/card/').filter(({ method }) => method === 'POST')
    expect(closed.map(({ path, body }) => [path, body])).toEqual([
      ['/api/care/card/consultCard/close', { kitId: null, profileId: userRepository.profileId }],
      ['/api/care/card/changeStartDateCard/close', { cycleId: 12 }],
    ])
  })

  test('removes a closed card from a response that was already pending', async () => {
    serve({ ...card, id: 7 }, { ...card, id: 8 })
    await load()
    const loaded = load()
    bloc.add(new CareCardClosed({ id: 7 }))
    expect(await loaded).toMatchObject({ cards: [{ id: 8 }] })
    serve({ ...card, id: 7, title: 'New' }, { ...card, id: 8 })
    expect(await load()).toMatchObject({ cards: [{ title: 'New' }, { id: 8 }] })
  })

  test('renews at once if only cards have loaded, and asks if the response is lost', async () => {
    serve(card)
    await load()
    const before = calls().length
    sandbox.addFaults({ path: '/api/care/subscriptions/4001/renew', loseResponse: true, times: 1 })
    const isSettled = (state: CareState) => state.renewStatus === 'failure'
    expect(await stateAfter(bloc, new CareRenewSubscription(), isSettled)).toMatchObject({
      unconfirmedRenewal: { isEarlier: false },
    })
    expect(calls()[before]).toBe('subscriptions/4001/renew')
  })

  test('reports why a renewal was refused', async () => {
    sandbox.changeState({ care: { [siriporn]: 'ended' } })
    const body = { status: 'error', message: 'It is over.' }
    sandbox.addFaults({ path: '/api/care/subscriptions/4001/renew', body })
    const isSettled = (state: CareState) => state.renewStatus === 'failure'
    const refused = await stateAfter(bloc, new CareRenewSubscription(), isSettled)
    expect(refused).toMatchObject({ refusal: 'It is over.', unconfirmedRenewal: null })
  })

  test('skips a follow-up, and archives a finished consultation', async () => {
    serve()
    const skip = (consultId: number) =>
      stateAfter(bloc, new SkipConsultEvent({ consultId }), (state) => state.skipConsultStatus !== 'inProgress')
    expect(await skip(0)).toMatchObject({ skipConsultStatus: 'failure' })
    expect(calls()).toEqual([])
    sandbox.changeState({ consultations: { [siriporn]: 'FOLLOWUP' } })
    const { subscriptionData } = await load()
    expect(await skip(subscriptionData?.consultStatus?.consultId ?? 0)).toMatchObject({ skipConsultStatus: 'success' })

    sandbox.changeState({ consultations: { [siriporn]: 'SUCCESS' } })
    expect((await load()).subscriptionData?.consultStatus).toMatchObject({ isArchive: false })
    const isArchived = (state: CareState) => state.subscriptionData?.consultStatus?.isArchive === true
    await stateAfter(bloc, new CareConsultArchived(), isArchived)
  })

  test.each([null, { careMember: null }])('redirects members whose subscription is %j', async (data) => {
    serve()
    sandbox.addFaults({ path: '/api/care/subscriptions/4001', body: { status: 'success', data } })
    const state = await load()
    expect([state.status, shouldRedirectToRegisterCarePage(state)]).toEqual(['success', true])
  })

  test('fails without a connection', async () => {
    sandbox.addFaults({ path: '/api', drop: true })
    expect(await load()).toMatchObject({ status: 'failure', errorMessage: null })
  })
})

test('redirects users without Care unless they have paid for a pre-consultation or have cards', async () => {
  await signInAs('nokit@velmor.example')
  serve()
  const state = await load()
  expect(state).toMatchObject({ status: 'success', isPreConsultPaymentComplete: false })
  expect(shouldRedirectToRegisterCarePage(state)).toBe(true)
  expect(shouldRedirectToRegisterCarePage({ ...state, isPreConsultPaymentComplete: true })).toBe(false)
  expect(shouldRedirectToRegisterCarePage({ ...state, cards: readCards([{ ...card, id: 7 }]) })).toBe(false)
})

test.each([
  [{ isConsultComplete: false, paymentStatus: 'EXPIRED', zipCode: null }, false, false],
  [{ isConsultComplete: null, paymentStatus: 'FAILED', zipCode: '' }, true, true],
  [{ isConsultComplete: null, paymentStatus: 'PENDING', zipCode: '10400' }, false, false],
])('for the Care member %j, redirects: %s, asks for the address: %s', (member, isRedirected, hasAddressCard) => {
  const state = { ...bloc.state, subscriptionData: { careMember: member } } as CareState
  expect(shouldRedirectToRegisterCarePage(state)).toBe(isRedirected)
  expect(shouldShowUpdateAddressCard(state)).toBe(hasAddressCard)
})
