import i18next from 'i18next'
import { testCards } from '../../../sandbox/areas/card_vault'
import { useSandbox } from '../../../sandbox/test_helpers'
import { switchConsoleLog } from '../../core/console_log'
import { phone } from '../../platform/phone'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { Refusal, reasonOf } from '../load_and_send'
import { OmiseCardInput } from './omise_card_input'
import { OmiseRepository } from './omise_repository'

const sandbox = useSandbox()
const printed: unknown[] = []

beforeAll(() => {
  switchConsoleLog(true)
  for (const method of ['debug', 'info', 'warn', 'error'] as const) {
    jest.spyOn(console, method).mockImplementation((...values) => printed.push(...values))
  }
})

const visa = {
  cardNumber: testCards.visa,
  cardType: 'visa',
  expirationMonth: '11',
  expirationYear: '47',
  securityCode: '987',
  firstName: 'Napat',
  lastName: '',
} as const
const card = new OmiseCardInput(visa)

test('creates a card token without sending the payment gateway any data about the user', async () => {
  await userRepository.beginSession({ token: 'member-token', profileId: 7 })
  expect(await new OmiseRepository().createToken(card)).toMatchObject({
    id: expect.stringMatching(/^tokn_/),
    card: { lastDigits: '4242' },
  })
  const [request] = sandbox.requests('/vault')
  expect(request).toMatchObject({
    path: '/vault/tokens',
    headers: { authorization: 'Basic cGtleV9vZl90aGVfc2FuZGJveA==', 'content-type': 'application/json; charset=UTF-8' },
    body: {
      card: {
        name: 'Napat',
        number: testCards.visa,
        expiration_month: '11',
        expiration_year: '47',
        security_code: '987',
      },
    },
  })
  expect(Object.keys(request?.headers ?? {}).filter((name) => /token|profile|app-|device|country/.test(name))).toEqual(
    [],
  )
})

test.each([
  ['an invalid card number', { cardNumber: testCards.invalidChecksum }, 'number is invalid'],
  ['an expired card', { expirationYear: '20' }, 'expiration date cannot be in the past'],
])('rejects %s with the reason from the payment gateway', async (_, change, reason) => {
  const token = new OmiseRepository().createToken(new OmiseCardInput({ ...visa, ...change }))
  expect(reasonOf(await token.catch((error) => error))).toBe(reason)
})

test.each([
  ['en', 'Please check the card number'],
  ['th', 'กรุณาตรวจสอบหมายเลขบัตร'],
])('shows the reason in the language %s', async (language, reason) => {
  const { default: translation } = await import(`../../../assets/translations/${language}/app.json`)
  await i18next.init({ lng: language, resources: { [language]: { translation } } })
  const token = new OmiseRepository().createToken(
    new OmiseCardInput({ ...visa, cardNumber: testCards.invalidChecksum }),
  )
  expect(reasonOf(await token.catch((error) => error))).toBe(reason)
})

test('creates a token with the public key of a package, and loads the saved card', async () => {
  const signIn = { username: 'member@velmor.example', password: 'velmor123', appName: 'dna' }
  const { data } = (await new DioVelmorClient().post('users/sign-in', signIn)) as { data: [{ token: string }] }
  await userRepository.beginSession({ token: data[0].token })
  const omise = new OmiseRepository()
  const { data: config } = await omise.getOmisePublicKey('scan-30')
  expect((await omise.newOmiseCreateToken(card, config?.omisePublicKey ?? '')).id).toMatch(/^tokn_/)
  expect(await omise.getDefaultCreditCard('scan-30')).toMatchObject({ isSuccess: true, data: { lastDigits: 123 } })
})

test('never logs card data, even if the request fails', async () => {
  const omise = new OmiseRepository()
  sandbox.addFaults({ path: '/vault', body: 'no JSON', times: 1 })
  await expect(omise.createToken(card)).rejects.toMatchObject({ kind: 'format' })
  sandbox.addFaults({ path: '/vault', body: { status: 'error', card: { last_digits: '4242' } }, times: 1 })
  await expect(omise.createToken(card)).rejects.toThrow(Refusal)
  sandbox.addFaults({ path: '/vault', drop: true, times: 1 })
  const error = await omise.createToken(card).catch((reason) => reason)
  expect(error).toMatchObject({ kind: 'connection' })

  const allLogs = JSON.stringify([printed, phone.crashReports, phone.events(), error, { card }, `${card}`])
  const logs = allLogs.replaceAll(sandbox.url, '') // the port could contain the digits of the card
  expect(logs).toContain('The card vault returned')
  expect(logs).toContain('OmiseCardInput(visa)')
  expect(logs).not.toMatch(/4242|987|"11"|47"|Napat/)
})
