import { useSandbox } from '../../sandbox/for_tests'
import { parseServerDate } from '../core/server_date'
import { AccountRepository } from './accounts/account_repository'
import { answerConsents } from './accounts/consent'
import { AppRepository } from './app/app_repository'
import { CareRepository } from './care/care_repository'
import { PublicAccountRepository } from './guests/public_account_repository'
import { LocationRepository } from './locations/location_repository'
import { path } from './path'

const sandbox = useSandbox()

const app = () => new AppRepository()
const accounts = () => new AccountRepository()
const guests = () => new PublicAccountRepository()
const locations = () => new LocationRepository()
const care = () => new CareRepository()

const birthDate = parseServerDate('1990-03-05') ?? null
const person = {
  firstName: ' Anna ',
  lastName: 'Lee',
  gender: 'female',
  birthDate,
  height: 160.5,
  weight: 50,
  phone: '',
}
const sentPerson = { ...person, firstName: 'Anna', birthDate: '1990-03-05' }
const profile = { ...person, biologicalSex: 'female', bloodGroup: '' }
const sentProfile = { ...sentPerson, biologicalSex: 'female', bloodGroup: '' }
const device = { fcmToken: 'f', appVersion: '1.2', deviceInfo: 'Pixel' }
const quiz = { quizLogKey: 'q', healthGoalsVersion: 2, version: 3, profileId: null, info: { name: 'Anna' } }

/** What must arrive (method, address and the caller's token; body), and the call. */
test.each<[string, unknown, () => Promise<unknown>]>([
  ['POST /api/users/features T', { profileId: 7 }, () => app().getFeatures(7, 'T')],
  ['POST /api/banners/getBanner T', { appName: 'dna', profileId: 7 }, () => app().getBanner(7, 'T')],
  ['POST /api/banners/onViewed T', { appName: 'dna', profileId: 7, bannerId: 1 }, () => app().viewBanner(1, 7, 'T')],
  [
    'POST /api/banners/onDismissed T',
    { appName: 'dna', profileId: 7, bannerId: 1, isDismissed: true },
    () => app().dismissBanner(1, 7, 'T'),
  ],
  ['POST /api/users/get-languages T', { profileId: 7 }, () => app().getLanguages(7, 'T')],
  [
    'POST /api/users/switch-language T',
    { profileId: 7, language: 'zh-HK' },
    () => app().switchLanguage('zh-HK', 7, 'T'),
  ],
  ['GET /api/users/account T', null, () => accounts().getAccount('T')],
  ['GET /api/users/account/memberProfile/7 T', null, () => accounts().getAccountByProfileId('T', 7)],
  ['GET /api/users/v2/profiles T', null, () => accounts().getProfiles('T')],
  ['POST /api/users/v2/select-profile T', { profileId: 7 }, () => accounts().selectProfile(7, 'T')],
  ['POST /api/users/register-fcm T', device, () => accounts().registerFcm('T', device)],
  [
    'POST /api/users/register-fcm T',
    { ...device, profileId: 7 },
    () => accounts().registerFcm('T', { ...device, profileId: 7 }),
  ],
  ['POST /api/guest/register-fcm T', device, () => accounts().registerGuestFcm('T', device)],
  [
    'POST /api/users/account T',
    {
      ...sentPerson,
      phone: null,
      email: 'a@b.co',
      password: 'secret',
      campaignId: null,
      consentAccepted: [
        { key: 'A', status: false },
        { key: 'B', status: true },
      ],
      app: 'dna',
    },
    () =>
      accounts().createAccount(
        { ...person, email: 'a@b.co', password: 'secret' },
        answerConsents([{ key: 'A' }, { key: 'B' }], ['B']),
        null,
        'T',
      ),
  ],
  [
    'POST /api/users/addProfile T',
    { ...sentProfile, ethnicity: [1], mainProfile: false },
    () => accounts().registerProfile('T', profile, [1]),
  ],
  [
    'PATCH /api/users/profile T',
    { ...sentProfile, memberId: 1, profileId: 7, profileImage: 'old', ethnicity: [1, 2] },
    () => accounts().updateProfile('T', { ...profile, memberId: 1, profileId: 7, profileImage: 'old' }, [1, 2]),
  ],
  [
    'PATCH /api/users/profile T',
    { memberId: 1, profileId: 7, profileImage: null },
    () => accounts().updateProfileImage('T', { memberId: 1, profileId: 7, profileImage: null }),
  ],
  [
    'POST /api/users/profiles/upload-profile-images/7 T',
    { file: { name: 'me.heic', type: 'image/heic', size: 3 } },
    () => accounts().uploadProfileImage(7, { uri: 'data:,abc', name: 'me.heic' }, 'T'),
  ],
  [
    'POST /api/users/configurations T',
    { key: 'KIT_REGISTER_ABO_BLOOD_GROUP', keyValue: 'disableAtRegisterKit' },
    () => accounts().getConfigABO('T', 'disableAtRegisterKit'),
  ],
  ['GET /api/users/ethnicity T', null, () => accounts().getEthnicity('T')],
  [
    'POST /api/users/register-kit T',
    { ...sentProfile, profileId: 7, kitCode: 'AB12', isMainKit: true, bloodGroup: null, ethnicity: [1] },
    () => accounts().registerKit('T', { ...profile, profileId: 7, kitCode: ' AB12 ', isMainKit: true }, [1]),
  ],
  ['POST /api/users/validate-kit T', { kitCode: 'AB12' }, () => accounts().validateKit('T', 'AB12')],
  ['GET /api/report/consentStatuses?language=en T', null, () => accounts().getConsentStatuses('T')],
  ['GET /api/campaign', null, () => accounts().getCampaigns()],
  [
    'POST /api/users/check-password',
    { username: 'a@b.co', password: 'secret', appName: 'dna' },
    () => accounts().checkPassword('a@b.co', 'secret'),
  ],
  ['POST /api/users/forgot-password', { email: 'a@b.co', app: 'dna' }, () => accounts().forgotPassword('a@b.co')],
  [
    'POST /users/account/email-reset-password',
    { newPassword: 'n', confirmNewPassword: 'n', token: 'mailed' },
    () => accounts().resetPassword({ newPassword: 'n', confirmNewPassword: 'n', token: 'mailed' }),
  ],
  ['POST /api/users/resend-verification-email', { email: 'a@b.co' }, () => accounts().resendEmail('A@B.co')],
  [
    'POST /api/guest/public-account',
    { ...device, language: 'th' },
    () => guests().createPublicAccount({ ...device, language: 'th' }),
  ],
  ['GET /api/users/on-boarding', null, () => guests().getOnboardingData()],
  ['GET /api/location/country/th', null, () => locations().getLocationByCountryCode('TH')],
  ['POST /api/care/packages T', { profileId: null }, () => care().getCarePackages(null, 'T')],
  ['GET /api/care/packages T', null, () => care().getCarePackagesPublic('T')],
  ['GET /api/care/explanation T', null, () => care().getCareExplanation('T')],
  ['POST /api/care/members/dna-summary T', { profileId: 7 }, () => care().getDNAInfo(7, 'T')],
  ['POST /api/care/quiz', null, () => care().getCareQuiz()],
  [
    'PATCH /api/care/quiz',
    {
      ...quiz,
      questions: [
        { id: 1, choiceId: [4], answer: null },
        { id: 2, choiceId: [5, 6], answer: null },
        { id: 3, choiceId: null, answer: 'Anna' },
      ],
      userAction: 'order-selected-answer',
      feedbackQuestion: [],
    },
    () =>
      care().submitCareQuiz({
        ...quiz,
        answers: [
          { id: 1, choiceId: 4 },
          { id: 2, choiceIds: [5, 6] },
          { id: 3, answer: 'Anna' },
        ],
        userAction: 'orderSelectedAnswer',
      }),
  ],
  [
    'POST /api/care/quiz/validate-info',
    { quizLogKey: 'q', info: { email: 'a@b.co' } },
    () => care().validateQuizInfo('q', { email: 'a@b.co' }),
  ],
])('%s', async (address, body, call) => {
  sandbox.faults({ path: '/', body: { status: 'success' }, times: 1 })
  await call()
  const sent = sandbox.requests().map(({ method, path, query, headers, body }) => {
    const queryText = Object.keys(query).length > 0 ? `?${new URLSearchParams(query)}` : ''
    const token = headers['x-access-token']
    return { address: `${method} ${path}${queryText}${token ? ` ${token}` : ''}`, body }
  })
  expect(sent).toEqual([{ address, body }])
})

test('what the server would refuse is not sent', async () => {
  const photo = { uri: 'data:,abc', name: 'me.JPG' }
  await expect(accounts().uploadProfileImage(7, photo, 'T')).rejects.toThrow('File Extension not valid JPG')
  await expect(accounts().registerProfile('T', { ...profile, birthDate: null }, [])).rejects.toThrow()
  expect(sandbox.requests()).toEqual([])
})

test('a value from outside stays one segment of the address', () => {
  expect(path`users/confirm-email/${'../a?b#c'}/x`).toBe('users/confirm-email/..%2Fa%3Fb%23c/x')
  for (const value of ['', '.', '..']) expect(() => path`users/confirm-email/${value}`).toThrow()
})
