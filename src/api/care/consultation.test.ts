import { testCards } from '../../../sandbox/areas/card_vault'
import { useSandbox } from '../../../sandbox/test_helpers'
import { getDateWithoutTime } from '../../core/date_format'
import { dayText, plusDays } from '../../core/server_date'
import { userRepository } from '../../session/user_repository'
import { AccountRepository } from '../accounts/account_repository'
import { OmiseCardInput } from '../payments/omise_card_input'
import { OmiseRepository } from '../payments/omise_repository'
import { readBody } from '../reply'
import { careAppointmentData } from './appointment'
import { CareRepository } from './care_repository'
import { CareConsultationRepository } from './consultation_repository'
import { careInformationAnswerData, careQuestionnaireData } from './questionnaire'
import { CareSubscriptionRepository } from './subscription_repository'
import { CareSupplementRepository } from './supplement_repository'

const sandbox = useSandbox({ app: 'care' })

const consultations = () => new CareConsultationRepository()
const subscriber = { email: 'care@velmor.example', profileId: 2007, careMemberId: 4001 }
const subscription = async () => (await new CareSubscriptionRepository().getSubscription(subscriber.careMemberId)).data

async function signIn(email: string, profileId: number) {
  const { data } = await new AccountRepository().checkPassword(email, 'velmor123')
  await userRepository.beginSession({ token: data[0]?.token, profileId })
}
beforeEach(() => signIn(subscriber.email, subscriber.profileId))

test('saves and returns the answers of the health information form', async () => {
  const { profileId } = subscriber
  expect((await consultations().getLatestInformationAnswers()).data).toHaveLength(10)
  const answers = [
    { questionId: 1, text: 'Asthma' },
    { questionId: 6, type: 'single' as const, choiceIds: [2] },
    { questionId: 11, type: 'image' as const, text: 'https://cdn/report.png' },
  ]
  expect(await consultations().submitInformation(profileId, answers)).toMatchObject({ isSuccess: true })
  expect(sandbox.requests().at(-1)?.body).toEqual({
    profileId,
    answerJSON: [
      { question_id: 1, type: null, choice_id: null, text: 'Asthma' },
      { question_id: 6, type: 'single', choice_id: [2], text: null },
      { question_id: 11, type: 'image', choice_id: null, text: null, image_urls: ['https://cdn/report.png'] },
    ],
  })
  expect((await consultations().getLatestInformationAnswers()).data).toMatchObject([
    { question_id: 1, answer: 'Asthma' },
    { question_id: 6, answer: [2] },
    { question_id: 11, answer: 'https://cdn/report.png' },
  ])
})

test('returns the questionnaire in each language and accepts answers', async () => {
  const questions = await Promise.all(
    (['en', 'th', 'zh'] as const).map(
      async (language) => (await consultations().getQuestionnaire(language)).data?.questions ?? [],
    ),
  )
  expect(new Set(questions.map(([first]) => first?.question)).size).toBe(3)
  const answers = (questions[0] ?? []).map(({ question_id, type, choices }) => ({
    questionId: question_id ?? 0,
    type,
    choiceIds: [choices.at(-1)?.choice_id ?? 0],
  }))
  expect(answers.length).toBeGreaterThan(2)
  expect(await consultations().submitQuestionnaire(subscriber.profileId, answers)).toMatchObject({ isSuccess: true })
})

async function findFreeSlot() {
  for (const { date, timeSlots } of (await consultations().getAppointment()).data) {
    const time = timeSlots.find(({ available }) => available)?.time
    if (date && time) return { date: dayText(date), time }
  }
  throw new Error('No appointment is available')
}

function book(slot: { date: string; time: string }, profileId = subscriber.profileId) {
  return consultations().submitAppointment({ ...slot, profileId, note: null, isFollowUp: null })
}

test('books, reschedules and archives a consultation', async () => {
  const first = await findFreeSlot()
  expect(await book(first)).toMatchObject({ isSuccess: true })
  expect((await subscription())?.consultStatus).toMatchObject({
    status: 'PENDING',
    startAt: first.time,
    isArchive: false,
  })
  expect(await book(first)).toMatchObject({ isSuccess: false, code: 'TIME_TAKEN' })
  const second = await findFreeSlot()
  expect(second).not.toEqual(first)
  await book(second)
  expect(await findFreeSlot()).toEqual(first)

  expect(await consultations().archiveConsult(subscriber.profileId)).toMatchObject({ isSuccess: false })
  sandbox.changeState({ consultations: { [subscriber.email]: 'APPROVED' } })
  expect((await subscription())?.consultStatus?.meetingLink).toContain('https://')
  sandbox.changeState({ consultations: { [subscriber.email]: 'SUCCESS' } })
  expect(await consultations().archiveConsult(subscriber.profileId)).toMatchObject({ isSuccess: true })
  expect((await subscription())?.consultStatus).toMatchObject({ status: 'SUCCESS', isArchive: true })
})

test('skips the first consultation and the follow-up consultation only once', async () => {
  const skip = () => consultations().skipConsult(subscriber.careMemberId, null)
  expect(await skip()).toMatchObject({ isSuccess: false })
  sandbox.changeState({ consultations: { [subscriber.email]: 'INITIAL' } })
  expect((await subscription())?.careMember?.isConsultComplete).toBe(false)
  expect(await skip()).toMatchObject({ isSuccess: true })
  expect((await subscription())?.careMember?.isConsultComplete).toBe(true)

  sandbox.changeState({ consultations: { [subscriber.email]: 'FOLLOWUP' } })
  const consultId = (await subscription())?.consultStatus?.consultId ?? 0
  expect(await consultations().skipFollowUp(consultId)).toMatchObject({ isSuccess: true })
  expect(await consultations().skipFollowUp(consultId)).toMatchObject({ isSuccess: false })
})

test('starts a cycle on the selected day once its parcel has arrived', async () => {
  const supplements = new CareSupplementRepository()
  const { careMemberId } = subscriber
  expect(await supplements.addActivity(careMemberId)).toMatchObject({ isSuccess: true })

  const nextCycle = async () => {
    const { data } = await new CareSubscriptionRepository().getSubscriptionHistory(careMemberId, { current: true })
    const { cycleId, cycleStartDate } = data[1] ?? {}
    if (!cycleId || !cycleStartDate) throw new Error('There is no next cycle')
    return { cycleId, cycleStartDate }
  }
  const { cycleId, cycleStartDate } = await nextCycle()
  const planned = (days: number) => plusDays(cycleStartDate, days)
  const start = (days: number) => supplements.startCycle(careMemberId, cycleId, planned(days))
  expect(await start(3)).toMatchObject({ code: 'PARCEL_ON_ITS_WAY' })
  sandbox.changeState({ deliveries: [subscriber.email] })
  expect(await start(-3)).toMatchObject({ code: 'DATE_NOT_AVAILABLE' })
  expect(await start(3)).toMatchObject({ isSuccess: true })
  expect(getDateWithoutTime((await nextCycle()).cycleStartDate)).toEqual(planned(3))
})

test('charges a pre-consultation only once and then allows the booking', async () => {
  await signIn('nokit@velmor.example', 2005)
  const care = new CareRepository()
  const profileId = 2005
  const offer = (await care.getPreConsultPackages()).data.find((other) => other.isVelmorDNAMember === false)
  const pay = async (cardNumber: string) => {
    const card = new OmiseCardInput({
      cardNumber,
      cardType: 'visa',
      expirationMonth: '12',
      expirationYear: '39',
      securityCode: '123',
      firstName: 'Kanya',
      lastName: 'Wongsakul',
    })
    const omiseCardToken = (await new OmiseRepository().createToken(card)).id
    return care.chargePreConsultPackage({ profileId, packageKey: offer?.packageKey ?? '', omiseCardToken })
  }
  expect(await book(await findFreeSlot(), profileId)).toMatchObject({ code: 'NO_CONSULTATION' })
  expect(await pay(testCards.declined)).toMatchObject({ isSuccess: false, data: null })
  expect((await care.getPreConsultPaymentStatus(profileId)).data.status).toBe(false)
  expect(await pay(testCards.visa)).toMatchObject({ isSuccess: true, data: { total: offer?.price } })
  expect((await care.getPreConsultPaymentStatus(profileId)).data.status).toBe(true)
  expect(await pay(testCards.visa)).toMatchObject({ code: 'ALREADY_PAID' })
  expect(await book(await findFreeSlot(), profileId)).toMatchObject({ isSuccess: true })
})

test('tolerates unexpected values in replies', () => {
  const answer = (type: string, value: unknown) => readBody(careInformationAnswerData)({ type, answer: value }).answer
  expect(answer('images', ['a', 'b'])).toBe('a')
  expect(answer('images', [])).toEqual([])
  expect(answer('image', ['a'])).toEqual(['a'])

  const { questions } = readBody(careQuestionnaireData)({ questions: [{ type: 'Multiple' }, { type: 'free-text' }] })
  expect(questions).toMatchObject([{ type: 'multiple', choices: [] }, { type: null }])

  const day = readBody(careAppointmentData)({ date: 'tomorrow', timeSlots: [{ time: '09:00' }] })
  expect(day).toEqual({ date: null, timeSlots: [{ time: '09:00', available: false }] })
})
