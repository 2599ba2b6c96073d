import { useSandbox } from '../../../sandbox/for_tests'
import type { Change } from '../../../sandbox/levers'
import { signInAs } from '../../../sandbox/visitors'
import { dayText, plusDays, type ServerDate } from '../../core/server_date'
import { phone } from '../../platform/phone'
import { AppConfig } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { CareCardRepository } from './card_repository'
import { CareSupplementRepository } from './supplement_repository'

const sandbox = useSandbox({ app: 'care' })
afterEach(() => jest.restoreAllMocks())

async function read(...data: unknown[]) {
  sandbox.faults({ path: '/api/care/card/all', body: { status: 'success', data }, times: 1 })
  return (await new CareCardRepository().getCards()).data
}

const card = { id: 7, title: 'Hello', hasCloseButton: false }

test('cards of all kinds are read, and one of a kind that is still unknown as a normal one', async () => {
  const types = ['normal', 'vitamin', 'progress', 'care-progress', 'consult-now', 'care-subscription', 'payment']
  const cards = await read(...[...types, 'follow-up', 'banner', 'constructor'].map((type) => ({ ...card, type })))
  expect(cards.map(({ kind }) => kind)).toEqual([...types, 'follow-up', 'normal', 'normal'])
  expect(cards[8]).toMatchObject({ buttons: [], rawData: null })
})

test('a card holds its data as it came, and what its kind makes of it', async () => {
  const data = {
    cycleData: { cycleId: 12, cycleStartDate: '2024-05-01' },
    plan: { '2024-05-01': { day: 1, morning: ['Vitamin D3'] } },
  }
  const [vitamin] = await read({ ...card, type: 'vitamin', data, buttons: [{ position: 'corner' }] })
  expect(vitamin).toMatchObject({
    rawData: data,
    buttons: [{ position: 'corner', disabled: false }],
    data: { cycleData: { currentCycleNo: 1, cycleStartDate: { day: '2024-05-01' } } },
  })
  const plan = vitamin?.kind === 'vitamin' ? vitamin.data?.plan : undefined
  expect(plan?.get('2024-05-01')).toEqual({ day: 1, morning: ['Vitamin D3'], evening: [] })
})

test.each<[string, object]>([
  ['without an id', { id: undefined }],
  ['that does not say whether it can be closed', { hasCloseButton: undefined }],
  ['with a text for a number', { buttons: [{ textColor: '0xFF000000' }] }],
  ['with a button that does what the app does not know', { buttons: [{ navigationType: 'open-sheet' }] }],
  ['with words that are none', { wording: { careCycle: 1 } }],
  ['of an unknown package', { type: 'care-subscription', data: { carePackage: 'silver' } }],
  ['with a plan for a day that is none', { type: 'vitamin', data: { plan: { Monday: {} } } }],
])('a card %s is reported, and the others are shown', async (_, wrong) => {
  jest.spyOn(AppConfig, 'isStaging', 'get').mockReturnValue(false)
  const meetingLink = 'https://meet.velmor.example/1'
  const found = { ...card, footer: { custom: { meetingLink } }, ...wrong }
  expect(await read(card, found, { ...card, id: 8 })).toMatchObject([{ id: 7 }, { id: 8 }])
  const { error } = phone.crashReports.at(-1) ?? {}
  expect(error).toContain('Card ID')
  expect(error).not.toMatch(/Hello|https/)
})

test('a staging build shows what is wrong with a card', async () => {
  const [withoutId, unreadable] = await read({ title: 'Hello' }, { ...card, description: 1, title: 'x'.repeat(900) })
  expect(withoutId).toMatchObject({ kind: 'normal', title: 'Error (Card ID is null)', hasCloseButton: false })
  expect(unreadable).toMatchObject({ title: 'Error (Card ID: 7 - null)' })
  expect(unreadable?.description).toMatch(/description: not string.*x{9}\.\.\.$/s)
  expect(unreadable?.description).toHaveLength(703)
})

test('a reply that is no list of cards fails', async () => {
  await expect(read(card, 'card')).rejects.toThrow()
})

describe('the home of Siriporn', () => {
  const siriporn = 'care@velmor.example'
  const kinds = async () => {
    const { isSuccess, data } = await new CareCardRepository().getCards()
    expect(isSuccess && data.filter(({ title }) => title?.startsWith('Error'))).toEqual([])
    return data.map(({ kind, cardName }) => cardName ?? kind)
  }
  const always = ['care-subscription', 'tipCard']
  beforeEach(() => signInAs(siriporn))

  test('shows what to take today and the next box', async () => {
    expect(await kinds()).toEqual(['vitamin', 'care-progress', ...always])
  })

  test.each<[Change, string]>([
    [{ care: { [siriporn]: 'qrDue' } }, 'payment'],
    [{ care: { [siriporn]: 'cardRefused' } }, 'payment'],
    [{ care: { [siriporn]: 'ended' } }, 'normal'],
    [{ care: { [siriporn]: 'withoutAddress' } }, 'normal'],
    [{ consultations: { [siriporn]: 'APPROVED' } }, 'consultCard'],
    [{ consultations: { [siriporn]: 'FOLLOWUP' } }, 'consultCard'],
  ])('begins, after %j, with what is open: %s', async (change, first) => {
    sandbox.state(change)
    expect((await kinds())[0]).toBe(first)
  })

  test('shows a finished consultation and a new box until the cards are closed', async () => {
    sandbox.state({ consultations: { [siriporn]: 'SUCCESS' }, deliveries: [siriporn] })
    expect(await kinds()).toEqual(['consultCard', 'vitamin', 'changeStartDateCard', ...always])
    const repository = new CareCardRepository()
    await repository.closeCard('consultCard', { kitId: null, profileId: userRepository.profileId })
    await repository.closeCard('changeStartDateCard', { cycleId: 6004 })
    await repository.closeCard('tipCard')
    expect(await kinds()).toEqual(['vitamin', 'care-subscription'])
  })

  test('lets the next cycle begin on another day', async () => {
    const repository = new CareSupplementRepository()
    const startOf = async () => (await repository.getCycle(6004)).data
    const { availableDate, canEditStartCycle } = (await startOf()) ?? {}
    if (!availableDate?.endDate) throw new Error('It can’t begin on any day')
    const begin = (date: ServerDate) => repository.editStartCycle(4001, 6004, date)
    expect(canEditStartCycle).toBe(false)
    expect(await begin(availableDate.endDate)).toMatchObject({ code: 'PARCEL_ON_ITS_WAY' })

    sandbox.state({ deliveries: [siriporn] })
    expect(await begin(plusDays(availableDate.endDate, 1))).toMatchObject({ code: 'DATE_NOT_AVAILABLE' })
    expect(await begin(availableDate.endDate)).toMatchObject({ isSuccess: true })
    const moved = await startOf()
    expect(moved).toMatchObject({ canEditStartCycle: true, cycleData: { cycleStartDate: availableDate.endDate } })
    expect(moved?.plan.get(dayText(availableDate.endDate))).toMatchObject({
      day: 1,
      evening: ['Magnesium 200 mg', 'Probiotics'],
    })
  })
})
