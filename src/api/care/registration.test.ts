import { useSandbox } from '../../../sandbox/test_helpers'
import { readDate } from '../../core/server_date'
import { userRepository } from '../../session/user_repository'
import { AccountRepository } from '../accounts/account_repository'
import { answerConsents } from '../accounts/consent'
import { readBody } from '../reply'
import { CareRepository } from './care_repository'
import { careMemberProfile } from './registration'

const sandbox = useSandbox({ app: 'care' })
const care = () => new CareRepository()

const anna = { email: 'anna@velmor.example', password: 'secret1', firstName: 'Anna', birthDate: '1990-03-05' }
const consents = answerConsents([{ key: 'privacy-consent' }, { key: 'research' }, { key: 'news' }], ['research'])
const lastBody = () => sandbox.requests().at(-1)?.body

test('creates an account after the quiz or with a voucher and returns its access token', async () => {
  const { data: quiz } = await care().getCareQuiz()
  const fromQuiz = await care().registerAccount(quiz?.quizLogKey ?? null, { ...anna, gender: null }, consents)
  expect(lastBody()).toEqual({
    quizLogKey: quiz?.quizLogKey,
    info: { ...anna, lastName: '', gender: null },
    consents: [
      { key: 'privacy-consent', status: false },
      { key: 'research', status: true },
      { key: 'news', status: false },
    ],
  })
  expect(fromQuiz).toMatchObject({ isSuccess: true, data: { username: anna.email, shortName: 'A' } })

  const lee = { ...anna, lastName: 'Lee' }
  expect(await care().registerAccountFromActivationCode(lee, [])).toMatchObject({
    isSuccess: false,
    message: 'Email already exists',
  })
  lee.email = 'lee@velmor.example'
  const withVoucher = await care().registerAccountFromActivationCode(lee, [])
  expect(lastBody()).toEqual({ info: lee, consents: [] })

  for (const [account, isQuizDone] of [
    [fromQuiz.data, true],
    [withVoucher.data, false],
  ] as const) {
    await userRepository.beginSession({ token: account?.token })
    const { profileId, username } = account ?? {}
    expect(await new AccountRepository().getAccount()).toMatchObject({ data: { profileId, username, isQuizDone } })
  }
})

test.each([
  ['newcare', 'clinic@velmor.example', 'silver'],
  ['KNOWNCARE', 'nokit@velmor.example', 'gold'],
])('returns the checkout for the link code %s with an access token for %s', async (code, username, packageName) => {
  const { data: checkout } = await care().getCarePresubscriptionRegisterData(code)
  expect(checkout).toMatchObject({ packageName, cycle: expect.any(Number) })
  await userRepository.beginSession({ token: checkout?.accountToken })
  const { profileId, memberId } = checkout ?? {}
  expect(await new AccountRepository().getAccountByProfileId(profileId ?? 0)).toMatchObject({
    data: { memberId, username },
  })
})

test('rejects an unknown link code', async () => {
  expect(await care().getCarePresubscriptionRegisterData('a/b?c')).toMatchObject({ isSuccess: false, data: null })
})

test('returns which profiles have a subscription and which can buy one', async () => {
  const profilesOf = async (email: string) => {
    const { data } = await new AccountRepository().checkPassword(email, 'velmor123')
    await userRepository.beginSession({ token: data[0]?.token })
    return (await care().getCareMemberProfiles()).data
  }
  expect(await profilesOf('care@velmor.example')).toMatchObject([
    { currentPackage: 'silver', isSubscriptionActive: true, cycleNo: 3, remainCycle: 1 },
  ])
  const family = await profilesOf('member@velmor.example')
  expect(family.map((profile) => profile.canPurchaseNewSubscription)).toEqual([true, true, false, true])

  const { cycleStartDate, ...rest } = readBody(careMemberProfile)({
    cycleStartDate: '2024-05-01T00:00:00.000Z',
    cycleEndDate: 'soon',
  })
  expect(cycleStartDate && readDate(cycleStartDate)).toMatchObject({ month: 5, day: 1, hour: 7 })
  expect(rest).toMatchObject({ cycleEndDate: null, isPremium: false, isConsultComplete: null })
})
