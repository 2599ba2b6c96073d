import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import {
  RedeemActivationCodeApplied,
  RedeemActivationCodeBloc,
  RedeemActivationCodeChanged,
} from './redeem_activation_code_bloc'

const sandbox = useSandbox({ app: 'care' })
const validateCall = '/api/care/activation/validate'

async function check(activationCode: string, bloc = new RedeemActivationCodeBloc()) {
  bloc.add(new RedeemActivationCodeChanged({ activationCode }))
  return stateAfter(bloc, new RedeemActivationCodeApplied(), ({ status }) => /success|failure/.test(status))
}

test.each([
  ['a guest', continueAsGuest, null],
  ['a member', () => signInAs('member@velmor.example'), { name: 'gold' }],
])('returns the contents of a voucher for %s', async (_, begin, packageData) => {
  await begin()
  const { status, voucher } = await check('SHPE-6GLD-VLMR-2025')
  expect(status).toBe('success')
  expect(sandbox.requests(validateCall)[0]?.body).toEqual({ activationCode: 'SHPE6GLDVLMR2025' })
  expect(voucher).toMatchObject({ cycle: 6, salesChannel: 'SHOPEE', packageDetail: { packageName: 'gold' } })
  if (packageData) expect(voucher?.packageData).toMatchObject(packageData)
  else expect(voucher?.packageData).toBeNull()
})

test('accepts a voucher for a number of months that is not for sale', async () => {
  await signInAs('member@velmor.example')
  expect(await check('JDTH2STDVLMR2025')).toMatchObject({ voucher: { cycle: 2, packageData: { name: 'standard' } } })
})

test.each([
  ['', 'emptyCodeError'],
  ['ABC', 'error.CODE_NOT_FOUND'],
  ['LZDA1STDUSED2024', 'error.CODE_ALREADY_USED'],
  ['SHPE3SLVPAST2023', 'error.CODE_EXPIRED'],
])('refuses the code "%s" with the error %s', async (code, errorKey) => {
  await continueAsGuest()
  expect(await check(code)).toMatchObject({ status: 'failure', activationCode: code, errorKey })
})

test.each<[string, object, string]>([
  ['there is no response', { path: validateCall, drop: true }, 'somethingWentWrong'],
  [
    'the reason for the refusal is unknown',
    { path: validateCall, body: { status: 'error', code: 'toString' } },
    'error.other',
  ],
  ['the response is empty', { path: validateCall, body: { status: 'success', data: {} } }, 'somethingWentWrong'],
  [
    'the request for the packages is refused',
    { path: '/api/care/packages', body: { status: 'error' } },
    'somethingWentWrong',
  ],
  ['the package is not for sale', { path: '/api/care/packages', body: { status: 'success' } }, 'somethingWentWrong'],
])('keeps the code for a retry if %s', async (_, fault, expected) => {
  await signInAs('member@velmor.example')
  const bloc = new RedeemActivationCodeBloc()
  sandbox.addFaults({ path: '/', times: 1, ...fault })
  expect(await check('SHPE6GLDVLMR2025', bloc)).toMatchObject({
    activationCode: 'SHPE6GLDVLMR2025',
    errorKey: expected,
  })
  expect(await check('SHPE6GLDVLMR2025', bloc)).toMatchObject({ status: 'success', voucher: { cycle: 6 } })
})
