/*
 * Runs the bloc for vouchers against the sandbox, from signing in to the final status. The tests
 * check two things: the state that the bloc ends in, and the profile that userRepository holds
 * afterwards. Accepted and refused codes are covered, as well as responses that are incomplete or
 * lost.
 */
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { userRepository } from '../../../session/user_repository'
import { CareRedeemCodeButtonPressed, RedeemCodeBloc } from './redeem_code_bloc'

const sandbox = useSandbox({ app: 'care' })
const applyCall = '/api/care/activation/apply'

/** Napat (profile 2001) redeems a voucher for his mother Mali (profile 2004). */
async function redeem(code: string) {
  await signInAs('member@velmor.example')
  const { data } = await new CareRepository().getCareMemberProfiles()
  const profile = data.find(({ profileId }) => profileId === 2004)
  if (!profile) throw new Error('The profile of Mali is missing')
  const event = new CareRedeemCodeButtonPressed({ profile, shippingAddress })
  const bloc = new RedeemCodeBloc(code, 'silver')
  // Both outcomes end the wait. With success alone, the tests of refused codes would never get
  // their state.
  return stateAfter(bloc, event, ({ status }) => status === 'success' || status === 'failure')
}

test('redeems the voucher and switches to the profile that gets the package', async () => {
  expect(await redeem('LZDA3SLVVLMR2025')).toMatchObject({
    status: 'success',
    redeemed: { activationDetail: { salesChannel: 'LAZADA' }, packageDetail: { cycleNo: 3 } },
  })
  // The session started with profile 2001, so these values show that the bloc has switched to the
  // recipient.
  expect(userRepository).toMatchObject({ profileId: 2004, carePackage: 'silver', careMemberId: expect.any(Number) })
})

test('changes nothing if the voucher is refused', async () => {
  const refused = await redeem('SHPE3SLVPAST2023')
  expect(refused).toMatchObject({ status: 'failure', errorMessage: 'This code has expired.' })
  // The switch comes after a successful redemption, so a refusal must leave the signed-in profile
  // as it was.
  expect(userRepository).toMatchObject({ profileId: 2001, carePackage: null })
})

test('reports why a voucher is refused, even if a payment for the same profile is pending', async () => {
  await signInAs('member@velmor.example')
  // Sets the successful check so late that the QR payment is still pending when the voucher is
  // tried.
  sandbox.changeState({ qrPaidAtCheck: 1000 })
  const plan = { carePackage: 'silver', cycle: 3, couponCode: null } as const
  const person = { memberId: 1001, profileId: 2004, firstName: 'Mali', lastName: '', email: 'member@velmor.example' }
  const payment = { paymentType: 'qrCode', totalAmount: 6180 } as const
  // Orders through the repository, not through a bloc, to leave an open payment for the same
  // recipient.
  await new CareSubscriptionRepository().register({ ...plan, ...person, ...payment, shippingAddress })
  expect(await redeem('SHPE3SLVPAST2023')).toMatchObject({ status: 'failure', errorMessage: 'This code has expired.' })
})

test('accepts a response without the package of the voucher', async () => {
  // This body has a member id but no package detail, so the bloc must take the package name from
  // its constructor, which is "silver" here.
  sandbox.addFaults({ path: applyCall, body: { status: 'success', data: { careMemberId: 4100 } } })
  expect(await redeem('LZDA3SLVVLMR2025')).toMatchObject({ status: 'success', redeemed: { packageDetail: null } })
  expect(userRepository).toMatchObject({ profileId: 2004, carePackage: 'silver', careMemberId: 4100 })
})

test('restores the subscription period if the response is empty', async () => {
  // The first run supplies the expected period. After the reset, the same code is redeemed again,
  // but this time the response is lost.
  const { redeemed } = await redeem('LZDA3SLVVLMR2025')
  sandbox.reset()
  sandbox.addFaults({ path: applyCall, loseResponse: true, body: { status: 'success' }, times: 1 })
  const { cycleNo, cycleStartDate, cycleEndDate } = redeemed?.packageDetail ?? {}
  // Compares the fields that toApplyCodeData fills from the cycle number and the two dates of a
  // bill.
  expect((await redeem('LZDA3SLVVLMR2025')).redeemed?.packageDetail).toMatchObject({
    cycleNo,
    cycleStartDate,
    cycleEndDate,
  })
})
