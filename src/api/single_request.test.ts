import { useSandbox } from '../../sandbox/test_helpers'
import { phone } from '../platform/phone'
import { ApiError } from './api_error'
import { Refusal } from './load_and_send'
import {
  handOverPurse,
  newRecords,
  type Outcome,
  PaymentRefused,
  profilePurse,
  purses,
  rememberSeen,
  type ServerRecord,
  SingleRequest,
  Unconfirmed,
} from './single_request'

useSandbox()

const page = { isClosed: false }
/** The orders on the server. If null, the server can't list them. */
let orders: readonly ServerRecord<string>[] | null
const send = jest.fn<Promise<ServerRecord<string>>, []>()

function order(id: number | null, outcome: Outcome, minutes: number | null = 0): ServerRecord<string> {
  const createdAt = minutes === null ? null : ({ moment: Date.now() + minutes * 60_000, clock: 'utc' } as const)
  return { id, outcome, createdAt, result: `order ${id}` }
}

/** Resolves to the name of the order, or to the reason why the customer must decide. */
async function buy(options = {}, purse = 'cart'): Promise<string> {
  const request = new SingleRequest<string, string>(
    purse,
    async (attempt) => {
      if (!orders) throw new Refusal()
      return newRecords(attempt, orders)
    },
    page,
  )
  try {
    return (await request.run('silver', send, options)).result
  } catch (error) {
    if (!(error instanceof Unconfirmed)) throw error
    return error.isEarlier ? `earlier: ${error.result}` : 'unconfirmed'
  }
}

const loseResponse = () =>
  send.mockImplementationOnce(() => Promise.reject(new ApiError('connection', 'The connection was lost')))

beforeEach(() => {
  page.isClosed = false
  orders = []
  send.mockReset().mockResolvedValue(order(99, 'done'))
})

test('sends each request at once, although the server can not list the orders', async () => {
  orders = null
  expect([await buy(), await buy()]).toEqual(['order 99', 'order 99'])
})

test.each<[string, ServerRecord<string>[] | null, string]>([
  ['a paid order', [order(1, 'done')], 'order 1'],
  ['a paid order with a wrong clock', [order(1, 'done', -10)], 'unconfirmed'],
  ['a paid order without a date', [order(1, 'done', null)], 'unconfirmed'],
  ['a pending order', [order(1, 'pending')], 'unconfirmed'],
  ['no order', [], 'unconfirmed'],
  ['no list', null, 'unconfirmed'],
])('after a lost response, finds %s', async (_, list, outcome) => {
  loseResponse()
  orders = list
  expect(await buy()).toBe(outcome)
})

test('reports a refusal after a lost response, and sends the next request at once', async () => {
  loseResponse()
  orders = [order(1, 'refused', 0.1)]
  await expect(buy()).rejects.toBeInstanceOf(PaymentRefused)
  loseResponse()
  expect(await buy()).toBe('unconfirmed')
})

test.each<[string, ServerRecord<string>]>([
  ['the same number', order(1, 'done')],
  ['an earlier date', order(2, 'done', -1)],
])('ignores an order with %s if the customer has seen order 1', async (_, other) => {
  await rememberSeen('cart', [order(3, 'done', -9), order(1, 'done')])
  loseResponse()
  orders = [other]
  expect(await buy()).toBe('unconfirmed')
})

describe('after an unconfirmed request', () => {
  beforeEach(async () => {
    loseResponse()
    expect(await buy()).toBe('unconfirmed')
  })

  test('asks each time, and always sends the request if the customer agrees', async () => {
    expect([await buy(), await buy()]).toEqual(['earlier: null', 'earlier: null'])
    loseResponse()
    expect(await buy({ isAgreed: true })).toBe('unconfirmed')
    expect(await buy({ isAgreed: true })).toBe('order 99')
    expect(await buy()).toBe('order 99')
  })

  test('reports once that the earlier request was successful', async () => {
    orders = [order(1, 'done')]
    expect([await buy(), await buy()]).toEqual(['earlier: order 1', 'order 99'])
  })

  test('sends the next request if the bank has refused the earlier one', async () => {
    orders = [order(1, 'refused', 0.1)]
    expect(await buy()).toBe('order 99')
  })

  test('still asks if the next one is refused', async () => {
    send.mockRejectedValueOnce(new Refusal({ message: 'Out of stock' }))
    await expect(buy({ isAgreed: true })).rejects.toThrow('Out of stock')
    const declined = order(2, 'refused', 0.1)
    send.mockResolvedValueOnce(declined)
    await expect(buy({ isAgreed: true })).rejects.toBeInstanceOf(PaymentRefused)
    orders = [declined]
    expect(await buy()).toBe('earlier: null')
  })

  test('still asks if the customer has requested a QR code instead, and canceled it', async () => {
    send.mockResolvedValueOnce({ ...order(2, 'pending'), isUpToCustomer: true })
    expect(await buy({ isAgreed: true, isFree: true })).toBe('order 2')
    await new SingleRequest('cart', async () => [], page).forget({ isFree: true })
    expect(await buy()).toBe('earlier: null')
  })

  test('asks about another purse only if a guest takes it along', async () => {
    expect(await buy({}, 'coins')).toBe('order 99')
    await purses.update({ [profilePurse('cart', null)]: purses.values.cart ?? null })
    await handOverPurse('cart', 2001)
    expect(await buy({}, profilePurse('cart', 2001))).toBe('earlier: null')
    expect(await buy({}, profilePurse('cart', null))).toBe('order 99')
  })

  test('asks for a day, also after a restart', async () => {
    await purses.init()
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 23 * 3_600_000)
    expect(await buy()).toBe('earlier: null')
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2 * 3_600_000)
    expect(await buy()).toBe('order 99')
    jest.restoreAllMocks()
  })
})

test('asks about an open QR code only before a payment by card', async () => {
  const code = { ...order(1, 'pending'), isUpToCustomer: true }
  send.mockResolvedValueOnce(code).mockResolvedValueOnce(code)
  expect([await buy({ isFree: true }), await buy({ isFree: true })]).toEqual(['order 1', 'order 1'])
  expect([await buy(), await buy({ isAgreed: true }), await buy()]).toEqual(['earlier: null', 'order 99', 'order 99'])
})

test('does not ask after a request for a QR code has failed', async () => {
  loseResponse()
  await expect(buy({ isFree: true })).rejects.toMatchObject({ kind: 'connection' })
  expect(await buy()).toBe('order 99')
})

test('reports the result later if the page was closed', async () => {
  page.isClosed = true
  orders = [order(99, 'done')]
  await buy()
  page.isClosed = false
  expect(await buy()).toBe('earlier: order 99')
})

test('remembers nothing if the phone had no network', async () => {
  phone.offline(true)
  loseResponse()
  await expect(buy()).rejects.toMatchObject({ kind: 'connection' })
  phone.offline(false)
  expect(await buy()).toBe('order 99')
})

test.each([
  [400, { message: 'Out of stock' }, 'Refusal'],
  [400, {}, 'unconfirmed'],
  [401, { message: 'Unauthorized' }, 'unconfirmed'],
  [408, { message: 'Timeout' }, 'unconfirmed'],
  [500, { message: 'Error' }, 'unconfirmed'],
  [400, { message: 'Token was already used.' }, 'unconfirmed'],
])('treats HTTP %i with the body %j as %s', async (status, body, outcome) => {
  send.mockRejectedValueOnce(new ApiError('status', 'Failed', status, body))
  expect(await buy().catch(({ name }) => name)).toBe(outcome)
})
