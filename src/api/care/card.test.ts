import type { Change } from '../../../sandbox/controls'
import { useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { dayText, plusDays, type ServerDate } from '../../core/server_date'
import { phone } from '../../platform/phone'
import { AppConfig } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { CareCardRepository } from './card_repository'
import { CareSupplementRepository } from './supplement_repository'

const sandbox = useSandbox({ app: 'care' })
afterEach(() => jest.restoreAllMocks())

async function read(...data: unknown[]) {
  sandbox.addFaults({ path: '/api/care/card/all', body: { status: 'success', data }, times: 1 })
  return (await new CareCardRepository().getCards()).data
}

const card = { id: 7, title: 'Hello', hasCloseButton: false }

test('parses all types of cards and treats unknown types as normal cards', async () => {
  const types = ['normal', 'vitamin', 'progress', 'care-progress', 'consult-now', 'care-subscription', 'payment']
  const cards = await read(...[...types, 'follow-up', 'banner', 'constructor'].map((type) => ({ ...card, type })))
  expect(cards.map(({ kind }) => kind)).toEqual([...types, 'follow-up', 'normal', 'normal'])
  expect(cards[8]).toMatchObject({ buttons: [], rawData: null })
})

test('keeps the raw data of a card next to the parsed data', async () => {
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
  ['without hasCloseButton', { hasCloseButton: undefined }],
  ['with a string instead of a number', { buttons: [{ textColor: '0xFF000000' }] }],
  ['with an unknown navigation type', { buttons: [{ navigationType: 'open-sheet' }] }],
  ['with a number instead of a text', { wording: { careCycle: 1 } }],
  ['with an unknown package', { type: 'care-subscription', data: { carePackage: 'silver' } }],
  ['with an invalid date in the plan', { type: 'vitamin', data: { plan: { Monday: {} } } }],
])('drops and reports a card %s', async (_, invalidFields) => {
  jest.spyOn(AppConfig, 'isStaging', 'get').mockReturnValue(false)
  const meetingLink = 'https://meet.velmor.example/1'
  const invalidCard = { ...card, footer: { custom: { meetingLink } }, ...invalidFields }
  expect(await read(card, invalidCard, { ...card, id: 8 })).toMatchObject([{ id: 7 }, { id: 8 }])
  const { error } = phone.crashReports.at(-1) ?? {}
  expect(error).toContain('Card ID')
  expect(error).not.toMatch(/Hello|https/)
})

test('shows invalid cards as error cards in staging builds', async () => {
  const [withoutId, unreadable] = await read({ title: 'Hello' }, { ...card, description: 1, title: 'x'.repeat(900) })
  expect(withoutId).toMatchObject({ kind: 'normal', title: 'Error (Card ID is null)', hasCloseButton: false })
  expect(unreadable).toMatchObject({ title: 'Error (Card ID: 7 - null)' })
  expect(unreadable?.description).toMatch(/description: not string.*x{9}\.\.\.$/s)
  expect(unreadable?.description).toHaveLength(703)
})

test('rejects a reply that is not a list of cards', async () => {
  await expect(read(card, 'card')).rejects.toThrow()
})

describe('Care home', () => {
  const siriporn = 'care@velmor.example'
  const loadCardNames = async () => {
    const { isSuccess, data } = await new CareCardRepository().getCards()
    expect(isSuccess && data.filter(({ title }) => title?.startsWith('Error'))).toEqual([])
    return data.map(({ kind, cardName }) => cardName ?? kind)
  }
  const permanentCards = ['care-subscription', 'tipCard']
  beforeEach(() => signInAs(siriporn))

  test('shows the supplements for today and the next delivery', async () => {
    expect(await loadCardNames()).toEqual(['vitamin', 'care-progress', ...permanentCards])
  })

  test.each<[Change, string]>([
    [{ care: { [siriporn]: 'qrDue' } }, 'payment'],
    [{ care: { [siriporn]: 'cardRefused' } }, 'payment'],
    [{ care: { [siriporn]: 'ended' } }, 'normal'],
    [{ care: { [siriporn]: 'withoutAddress' } }, 'normal'],
    [{ consultations: { [siriporn]: 'APPROVED' } }, 'consultCard'],
    [{ consultations: { [siriporn]: 'FOLLOWUP' } }, 'consultCard'],
  ])('after the change %j, shows the card "%s" first', async (change, first) => {
    sandbox.changeState(change)
    expect((await loadCardNames())[0]).toBe(first)
  })

  test('shows the cards for a finished consultation and a delivered box until the user closes them', async () => {
    sandbox.changeState({ consultations: { [siriporn]: 'SUCCESS' }, deliveries: [siriporn] })
    expect(await loadCardNames()).toEqual(['consultCard', 'vitamin', 'changeStartDateCard', ...permanentCards])
    const repository = new CareCardRepository()
    await repository.closeCard('consultCard', { kitId: null, profileId: userRepository.profileId })
    await repository.closeCard('changeStartDateCard', { cycleId: 6004 })
    await repository.closeCard('tipCard')
    expect(await loadCardNames()).toEqual(['vitamin', 'care-subscription'])
  })

  test('changes the start date of the next cycle only after its box has arrived', async () => {
    const repository = new CareSupplementRepository()
    const loadCycle = async () => (await repository.getCycle(6004)).data
    const { availableDate, canEditStartCycle } = (await loadCycle()) ?? {}
    if (!availableDate?.endDate) throw new Error('The cycle has no available start date')
    const changeStart = (date: ServerDate) => repository.editStartCycle(4001, 6004, date)
    expect(canEditStartCycle).toBe(false)
    expect(await changeStart(availableDate.endDate)).toMatchObject({ code: 'PARCEL_ON_ITS_WAY' })

    sandbox.changeState({ deliveries: [siriporn] })
    expect(await changeStart(plusDays(availableDate.endDate, 1))).toMatchObject({ code: 'DATE_NOT_AVAILABLE' })
    expect(await changeStart(availableDate.endDate)).toMatchObject({ isSuccess: true })
    const moved = await loadCycle()
    expect(moved).toMatchObject({ canEditStartCycle: true, cycleData: { cycleStartDate: availableDate.endDate } })
    expect(moved?.plan.get(dayText(availableDate.endDate))).toMatchObject({
      day: 1,
      evening: ['Magnesium 200 mg', 'Probiotics'],
    })
  })
})
