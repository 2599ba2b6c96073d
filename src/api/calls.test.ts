import { useSandbox } from '../../sandbox/test_helpers'
import { parseServerDate } from '../core/server_date'
import { phone } from '../platform/phone'
import { AccountRepository } from './accounts/account_repository'
import { answerConsents } from './accounts/consent'
import { AppRepository } from './app/app_repository'
import { CampaignRepository } from './campaigns/campaign_repository'
import { CareRepository } from './care/care_repository'
import { CareExplanationRepository } from './care/explanation_repository'
import { KitRepository } from './dna/kit_repository'
import { PublicAccountRepository } from './guests/public_account_repository'
import { LocationRepository } from './locations/location_repository'
import { NewsFeedRepository } from './news/newsfeed_repository'
import { path } from './path'
import { ReferralRepository } from './rewards/referral_repository'
import { MarketplaceCouponRepository } from './shop/marketplace_coupon_repository'
import { MarketplaceRepository } from './shop/marketplace_repository'

const sandbox = useSandbox()

const app = () => new AppRepository()
const accounts = () => new AccountRepository()
const guests = () => new PublicAccountRepository()
const locations = () => new LocationRepository()
const care = () => new CareRepository()
const campaigns = () => new CampaignRepository()
const referral = () => new ReferralRepository()
const shop = () => new MarketplaceRepository()
const news = () => new NewsFeedRepository()
const coupons = () => new MarketplaceCouponRepository()

const reader = { memberId: 1, profileId: 7 }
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

test.each<[string, unknown, () => Promise<unknown>]>([
  ['POST /api/users/features', { profileId: 7 }, () => app().getFeatures(7)],
  ['POST /api/banners/getBanner', { appName: 'dna', profileId: 7 }, () => app().getBanner(7)],
  ['POST /api/banners/onViewed', { appName: 'dna', profileId: 7, bannerId: 1 }, () => app().viewBanner(1, 7)],
  [
    'POST /api/banners/onDismissed',
    { appName: 'dna', profileId: 7, bannerId: 1, isDismissed: true },
    () => app().dismissBanner(1, 7),
  ],
  ['POST /api/users/get-languages', { profileId: 7 }, () => app().getLanguages(7)],
  ['POST /api/users/switch-language', { profileId: 7, language: 'zh-HK' }, () => app().switchLanguage('zh-HK', 7)],
  ['GET /api/users/account', null, () => accounts().getAccount()],
  ['GET /api/users/account/memberProfile/7', null, () => accounts().getAccountByProfileId(7)],
  ['GET /api/users/v2/profiles', null, () => accounts().getProfiles()],
  ['POST /api/users/v2/select-profile', { profileId: 7 }, () => accounts().selectProfile(7)],
  ['POST /api/users/register-fcm', device, () => accounts().registerFcm(device)],
  [
    'POST /api/users/register-fcm',
    { ...device, profileId: 7 },
    () => accounts().registerFcm({ ...device, profileId: 7 }),
  ],
  ['POST /api/guest/register-fcm', device, () => accounts().registerGuestFcm(device)],
  [
    'POST /api/users/account',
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
      ),
  ],
  [
    'POST /api/users/addProfile',
    { ...sentProfile, ethnicity: [1], mainProfile: false },
    () => accounts().registerProfile(profile, [1]),
  ],
  [
    'PATCH /api/users/profile',
    { ...sentProfile, memberId: 1, profileId: 7, profileImage: 'old', ethnicity: [1, 2] },
    () => accounts().updateProfile({ ...profile, memberId: 1, profileId: 7, profileImage: 'old' }, [1, 2]),
  ],
  [
    'PATCH /api/users/profile',
    { memberId: 1, profileId: 7, profileImage: null },
    () => accounts().updateProfileImage({ memberId: 1, profileId: 7, profileImage: null }),
  ],
  [
    'POST /api/users/profiles/upload-profile-images/7',
    { file: { name: 'me.heic', type: 'image/heic', size: 3 } },
    () => accounts().uploadProfileImage(7, { uri: 'data:,abc', name: 'me.heic' }),
  ],
  [
    'POST /api/users/configurations',
    { key: 'KIT_REGISTER_ABO_BLOOD_GROUP', keyValue: 'disableAtRegisterKit' },
    () => accounts().getConfigABO('disableAtRegisterKit'),
  ],
  ['GET /api/users/ethnicity', null, () => accounts().getEthnicity()],
  [
    'POST /api/users/register-kit',
    { ...sentProfile, profileId: 7, kitCode: 'AB12', isMainKit: true, bloodGroup: null, ethnicity: [1] },
    () => accounts().registerKit({ ...profile, profileId: 7, kitCode: ' AB12 ', isMainKit: true }, [1]),
  ],
  ['POST /api/users/validate-kit', { kitCode: 'AB12' }, () => accounts().validateKit('AB12')],
  ['GET /api/report/consentStatuses?language=en', null, () => accounts().getConsentStatuses()],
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
  ['POST /api/care/packages', { profileId: null }, () => care().getCarePackages(null)],
  ['GET /api/care/packages', null, () => care().getCarePackagesPublic()],
  ['GET /api/care/explanation', null, () => new CareExplanationRepository().getCareExplanation()],
  ['POST /api/care/members/dna-summary', { profileId: 7 }, () => care().getDNAInfo(7)],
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
  ['GET /api/report/tracking/VD24%2F7', null, () => new KitRepository().getTracking('VD24/7')],
  ['POST /api/campaign/app-banner', { profileId: 7 }, () => campaigns().getCampaignBanner(7)],
  ['POST /marketplace/campaign/app-banner', { profileId: null }, () => campaigns().getMarketplaceCampaignBanner(null)],
  ['GET /api/referral/privilege-info?language=en', null, () => referral().getReferralPrivilegeInfo()],
  ['GET /api/rewards/all?language=en', null, () => referral().getListOfCoinRewardsNew()],
  ['GET /api/rewards/7', null, () => referral().getRewardById(7)],
  ['POST /api/rewards/redeem?language=en', { rewardId: 7, shippingId: null }, () => referral().redeem(7)],
  ['POST /api/rewards/redeem?language=en', { rewardId: 7, shippingId: 9 }, () => referral().redeem(7, 9)],
  ['GET /api/referral/history?language=en', null, () => referral().getReferralHistory()],
  ['GET /api/coins/history/spending?language=en', null, () => referral().getVelmorCoinsHistory('spending')],
  ['GET /api/marketplace/product/all', null, () => shop().getProducts()],
  ['GET /api/marketplace/category/all', null, () => shop().getCategory()],
  ['GET /api/marketplace/product/7', null, () => shop().getProductById(7)],
  ['GET /api/marketplace/product/key/dna%2Fkit', null, () => shop().getProductByKey('dna/kit')],
  ['POST /marketplace/flash-sale/status', { profileId: null }, () => shop().getFlashSalesStatus()],
  [
    'POST /api/marketplace/cart/addToCart',
    { profileId: null, product: { product_id: 7, quantity: 1 } },
    () => shop().addToCart(7),
  ],
  ['POST /api/marketplace/cart/getCartTotalItems', { profileId: null }, () => shop().getCartTotalItems()],
  ['POST /api/marketplace/cart/detail', { profileId: null, coinDiscountAmount: 0 }, () => shop().getCart()],
  ['POST /api/marketplace/cart/detail', { profileId: null, coinDiscountAmount: 150 }, () => shop().getCart(150)],
  [
    'PATCH /api/marketplace/cart/items',
    { profileId: null, cartDetail: [{ product_id: null, quantity: 2 }] },
    () => shop().updateCart([{ product: null, quantity: 2 }]),
  ],
  [
    'POST /api/marketplace/cart/paymentOptions',
    { profileId: null, appVersion: phone.settings.appVersion, coinDiscount: null },
    () => shop().getPaymentOptions(null),
  ],
  [
    'POST /api/marketplace/cart/addShippingAddress',
    { profileId: null, shippingId: 801 },
    () => shop().addShippingAddressToCart(801),
  ],
  [
    'POST /api/marketplace/cart/addPaymentMethod',
    {
      profileId: null,
      paymentInfo: {
        method: 'CREDIT_CARD',
        creditCardToken: 'tokn_1',
        creditCardSuffix: '4242',
        installmentSourceType: null,
        installmentTermsLength: null,
      },
    },
    () => shop().addCreditCardPaymentMethodToCart('4242', 'tokn_1'),
  ],
  [
    'POST /api/marketplace/cart/addPaymentMethod',
    {
      profileId: null,
      paymentInfo: {
        method: 'INSTALLMENT',
        installmentSourceType: 'installment_kbank',
        installmentTermsLength: 10,
        creditCardToken: null,
        creditCardSuffix: null,
      },
    },
    () => shop().addInstallmentPaymentMethodToCart('installment_kbank', 10),
  ],
  ['POST /api/marketplace/cart/placeOrder', { profileId: null, coinDiscount: null }, () => shop().placeOrder(null)],
  ['POST /api/marketplace/cart/placeOrder', { profileId: null, coinDiscount: 150 }, () => shop().placeOrder(150)],
  ['GET /api/marketplace/order/hash/..%2Fall', null, () => shop().getOrder('../all')],
  ['POST /api/marketplace/order/all', { profileId: null }, () => shop().getOrders()],
  ['POST /api/coupons/search', { type: 'highlights', page: 1, limit: 10 }, () => coupons().getCoupons('highlights')],
  ['POST /api/coupons/search', { type: 'history', page: 1, limit: 100 }, () => coupons().getCoupons('history')],
  ['GET /api/coupons/..%2Fx', null, () => coupons().getCoupon({ couponCode: '../x' })],
  ['GET /api/coupons/v2/7', null, () => coupons().getCoupon({ couponCode: 'SPRING', mpcId: 7 })],
  ['POST /api/coupons/SPRING/claim', null, () => coupons().claimCoupon('SPRING')],
  ['POST /api/coupons/v2/7/redeem', null, () => coupons().redeemCoupon({ mpcId: 7 })],
  [
    'GET /api/coupons/SPRING/validateStatus/CLAIMED',
    null,
    () => coupons().validateCoupon({ couponCode: 'SPRING' }, 'CLAIMED'),
  ],
  ['POST /api/coupons/v2/7/complete', null, () => coupons().completeCoupon({ mpcId: 7 })],
  [
    'POST /api/coupons/code/apply',
    { couponCode: 'SPRING', metadata: 5, method: 'MARKETPLACE_SCAN' },
    () => coupons().applyCoupon('SPRING', 5, 'MARKETPLACE_SCAN'),
  ],
  ['POST /api/coupons/discount/search', { page: 1, limit: 100 }, () => coupons().getDiscountCoupons()],
  ['POST /api/coupons/isSelected/update', { mpcId: 7, isSelected: false }, () => coupons().unselectDiscountCoupon(7)],
  ['POST /api/coupons/discount/7/use', null, () => coupons().useDiscountCoupon(7)],
  [
    'POST /api/newsfeeds/post/140/comment',
    { profileId: '7', memberId: '1', comment: 'Hi', image: '', parentCommentId: '' },
    () => news().commentFeed('140', reader, { comment: 'Hi' }),
  ],
  [
    'POST /api/newsfeeds/post/140/comment',
    {
      profileId: '7',
      memberId: '1',
      comment: '',
      image: { name: 'me.PNG', type: 'image/png', size: 3 },
      parentCommentId: '3',
    },
    () =>
      news().commentFeed('140', reader, {
        comment: '',
        image: { uri: 'data:,abc', name: 'me.PNG' },
        parentCommentId: 3,
      }),
  ],
])('sends %s', async (address, body, call) => {
  sandbox.addFaults({ path: '/', body: { status: 'success' }, times: 1 })
  await call()
  const sent = sandbox.requests().map(({ method, path, query, body }) => {
    const queryText = Object.keys(query).length > 0 ? `?${new URLSearchParams(query)}` : ''
    return { address: `${method} ${path}${queryText}`, body }
  })
  expect(sent).toEqual([{ address, body }])
})

test('does not send data that the server would reject', async () => {
  const upload = (name: string) => accounts().uploadProfileImage(7, { uri: 'data:,abc', name })
  await expect(upload('me.JPG')).rejects.toThrow('File Extension not valid JPG')
  await expect(upload('Ann at Dr. Lee')).rejects.toThrow(/^File Extension not valid $/)
  await expect(accounts().registerProfile({ ...profile, birthDate: null }, [])).rejects.toThrow()
  expect(sandbox.requests()).toEqual([])
})

test('encodes each value as one path segment', () => {
  expect(String(path`users/confirm-email/${'../a?b#c'}/x`)).toBe('users/confirm-email/..%2Fa%3Fb%23c/x')
  for (const value of ['', '.', '..']) expect(() => path`users/confirm-email/${value}`).toThrow()
})
