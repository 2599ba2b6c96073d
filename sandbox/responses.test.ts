import { AccountRepository } from '../src/api/accounts/account_repository'
import { AppRepository } from '../src/api/app/app_repository'
import { CareRepository } from '../src/api/care/care_repository'
import { CareExplanationRepository } from '../src/api/care/explanation_repository'
import { PublicAccountRepository } from '../src/api/guests/public_account_repository'
import { LocationRepository } from '../src/api/locations/location_repository'
import { AuthenticationRepository } from '../src/authentication/authentication_repository'
import { userRepository } from '../src/session/user_repository'
import { useSandbox } from './test_helpers'

const sandbox = useSandbox()

test('the app can parse all responses', async () => {
  const accounts = new AccountRepository()
  const app = new AppRepository()
  const care = new CareRepository()
  const guests = new PublicAccountRepository()
  const locations = new LocationRepository()
  const authentication = new AuthenticationRepository()
  const device = { fcmToken: 'push', appVersion: '1.0.0', deviceInfo: 'Pixel 7' }

  const guest = await guests.createPublicAccount({ ...device, language: 'th' })
  await userRepository.beginSession({ publicAccountToken: guest.data?.token })
  const repliesToGuest = {
    guest,
    features: await app.getFeatures(null),
    languages: await app.getLanguages(null),
    switchLanguage: await app.switchLanguage('zh-HK', null),
    onboarding: await guests.getOnboardingData(),
    device: await accounts.registerGuestFcm(device),
    packages: await care.getCarePackagesPublic(),
  }

  const signedIn = await authentication.logInWithEmail('member@velmor.example', 'velmor123')
  await userRepository.beginSession({ token: signedIn.data[0]?.token })
  const [profile] = (await accounts.getProfiles()).data
  if (!profile?.profileId) throw new Error('The member has no profile')
  const { profileId } = profile
  const quiz = (await care.getCareQuiz()).data
  const photo = await accounts.uploadProfileImage(profileId, {
    uri: 'data:image/png;base64,iVBORw0KGgo=',
    name: 'me.png',
  })
  const replies = {
    signedIn,
    photo,
    banner: await app.getBanner(profileId),
    viewBanner: await app.viewBanner(31, profileId),
    dismissBanner: await app.dismissBanner(31, profileId),
    device: await accounts.registerFcm({ ...device, profileId }),
    location: await locations.getLocation(),
    locations: await locations.getAllLocations(),
    countries: await locations.getCountries(),
    account: await accounts.getAccount(),
    selected: await accounts.selectProfile(profileId),
    relative: await accounts.registerProfile(profile, [1, 2]),
    change: await accounts.updateProfile({ ...profile, firstName: 'Nat' }, [1]),
    changeOfPhoto: await accounts.updateProfileImage({ ...profile, profileImage: photo.data }),
    bloodGroup: await accounts.getConfigABO('disableAtRegisterKit'),
    kit: await accounts.validateKit('2612040001'),
    kitOfRelative: await accounts.registerKit({ ...profile, profileId: null, kitCode: '2612040001' }, [1]),
    consents: await accounts.getConsentStatuses(),
    campaigns: await accounts.getCampaigns(),
    packages: await care.getCarePackages(profileId),
    explanation: await new CareExplanationRepository().getCareExplanation(),
    dna: await care.getDNAInfo(profileId),
    quizResult: await care.submitCareQuiz({
      quizLogKey: quiz?.quizLogKey ?? null,
      healthGoalsVersion: quiz?.healthGoalsVersion ?? null,
      version: quiz?.version ?? null,
      profileId: null,
      info: { name: 'Anna' },
      answers: [{ id: quiz?.questions.find((step) => step.quizType === 'sortingAnswer')?.id ?? 0, choiceIds: [5, 1] }],
      userAction: 'getSummarize',
    }),
    knownEmail: await care.validateQuizInfo(quiz?.quizLogKey ?? null, { email: 'member@velmor.example' }),
  }
  const all = [...Object.entries(repliesToGuest), ...Object.entries(replies)]
  expect(all.filter(([, reply]) => !reply.isSuccess || reply.data === undefined)).toEqual([])
  expect(replies.knownEmail.data?.isValidInfo).toBe(false)
  expect(replies.quizResult.data?.quizSummary).toMatchObject({
    healthGoalRank: [{ name: { en: 'Calm and focus' } }, { name: { en: 'Sleep well' } }],
  })
  expect((await accounts.getEthnicity()).ethnicity.length).toBeGreaterThan(1)
  expect((await accounts.getAccountByProfileId(profileId)).data).toMatchObject({
    firstName: 'Nat',
    profileImage: photo.data,
  })
  expect((await fetch(photo.data ?? '')).headers.get('content-type')).toBe('image/png')

  await accounts.forgotPassword('member@velmor.example')
  const reset = sandbox.outbox().at(-1)?.link.split('/').at(-1) ?? ''
  const choice = { newPassword: 'velmor456', confirmNewPassword: 'velmor456' }
  expect(await accounts.resetPassword({ ...choice, token: reset })).toMatchObject({ isSuccess: true })
  expect(await accounts.checkPassword('member@velmor.example', 'velmor456')).toMatchObject({ isSuccess: true })
})
