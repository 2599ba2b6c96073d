import { useSandbox } from '../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../sandbox/test_users'
import { readDate } from '../../core/server_date'
import { phone } from '../../platform/phone'
import { RedeemCodeRepository } from './redeem_code_repository'
import { CareSubscriptionRepository } from './subscription_repository'

const sandbox = useSandbox({ app: 'care' })
const vouchers = () => new RedeemCodeRepository()

const kanya = {
  memberId: 1002,
  profileId: 2005,
  shippingAddress: {
    address: '25 Sukhumvit 39',
    subDistrict: 'Khlong Tan Nuea',
    district: 'Watthana',
    province: 'Bangkok',
    zipCode: '10110',
    phone: '0898765432',
  },
}

test('shows a guest the package of a voucher and lets a member redeem it once', async () => {
  await continueAsGuest()
  const code = 'LZDA3SLVVLMR2025'
  const packageDetail = { packageName: 'silver', cycleNo: 3 }
  expect(await vouchers().validateActivationCode(code)).toMatchObject({
    isSuccess: true,
    data: { activationCodeDetail: { salesChannel: 'LAZADA' }, packageDetail },
  })

  await signInAs('nokit@velmor.example')
  const { data } = await vouchers().applyActivationCode(code, kanya)
  expect(sandbox.requests().at(-1)?.body).toEqual({
    activationCode: code,
    profileId: 2005,
    careMemberInfo: {
      memberId: 1002,
      profileId: 2005,
      zipCode: '10110',
      subDistrict: 'Khlong Tan Nuea',
      country: 'thai',
      district: 'Watthana',
      address: '25 Sukhumvit 39',
      phoneNumber: '0898765432',
      province: 'Bangkok',
    },
  })
  expect(data).toMatchObject({ activationDetail: { salesChannel: 'LAZADA' }, packageDetail })
  expect(await new CareSubscriptionRepository().getSubscription(data?.careMemberId ?? 0)).toMatchObject({
    data: { careMember: { profileId: 2005, packageName: 'silver', isSubscriptionActive: true } },
  })

  phone.crashReports.length = 0
  expect(await vouchers().applyActivationCode(code, kanya)).toMatchObject({ isSuccess: false })
  expect(await vouchers().validateActivationCode(code)).toMatchObject({ code: 'CODE_ALREADY_USED' })
  const logged = JSON.stringify(phone.crashReports)
  expect(logged).toContain('care/activation/apply')
  for (const secret of [code, 'Sukhumvit', '0898765432']) expect(logged).not.toContain(secret)
})

test('ignores the letter case of packages and marketplaces, and reads unknown values as null', async () => {
  await continueAsGuest()
  const validateWithReply = (salesChannel: string, packageName: string) => {
    const packageDetail = { packageName, cycleStartDate: '2024-01-31T17:00:00.000Z' }
    const body = { status: 'success', data: { activationCodeDetail: { salesChannel }, packageDetail } }
    sandbox.addFaults({ path: '/api/care/activation/validate', body, times: 1 })
    return vouchers()
      .validateActivationCode('A1')
      .then(({ data }) => data)
  }
  const data = await validateWithReply('lazada', 'GOLD')
  expect(data).toMatchObject({
    activationCodeDetail: { salesChannel: 'LAZADA' },
    packageDetail: { packageName: 'gold' },
  })
  const start = data?.packageDetail?.cycleStartDate
  expect(start && readDate(start)).toMatchObject({ month: 2, day: 1, hour: 0 })
  expect(await validateWithReply('TIKTOK', 'platinum')).toMatchObject({
    activationCodeDetail: { salesChannel: null },
    packageDetail: { packageName: null },
  })
})
