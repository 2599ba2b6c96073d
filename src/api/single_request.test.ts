import { useSandbox } from '../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../sandbox/test_users'
import { textStore } from '../platform/text_store'
import { userRepository } from '../session/user_repository'
import { ApiError } from './api_error'
import { Refusal } from './load_and_send'
import { sendOrFind } from './lost_response'
import {
  handOverOpenRequests,
  type Outcome,
  openRequests,
  type ServerRecord,
  SingleRequest,
  successfulRecord,
} from './single_request'

useSandbox()

const isUnclear = () => new SingleRequest('order', async () => []).isUnclear

async function loseResponse() {
  const request = new SingleRequest('order', async () => [])
  await request.run(() => Promise.reject(new Error('The connection was lost'))).catch(() => {})
}

test('keeps an attempt for the profile that has made it, even after a sign-out', async () => {
  await signInAs('member@velmor.example')
  const { profileId } = userRepository
  await loseResponse()
  await userRepository.update({ profileId: 2002 })
  expect(isUnclear()).toBe(false)
  await userRepository.endSession()
  expect(isUnclear()).toBe(false)
  await signInAs('nokit@velmor.example')
  expect(isUnclear()).toBe(false)
  await signInAs('member@velmor.example')
  expect([userRepository.profileId, isUnclear()]).toEqual([profileId, true])
})

test('assigns the attempts of a guest to the account that the guest creates', async () => {
  await continueAsGuest()
  await loseResponse()
  await handOverOpenRequests(1001, 2001)
  expect(isUnclear()).toBe(false)
  await signInAs('nokit@velmor.example')
  expect(isUnclear()).toBe(false)
  await signInAs('member@velmor.example')
  expect(isUnclear()).toBe(true)
})

test('does not charge a customer twice if the pending payment has succeeded in the meantime', async () => {
  const payments: ServerRecord<null>[] = []
  const pay = async () => {
    const payment: ServerRecord<null> = { id: payments.length, outcome: 'pending', result: null }
    payments.unshift(payment)
    return payment
  }
  const payAgain = () => new SingleRequest('order', async () => payments).run(pay, true)
  await payAgain()
  expect(await payAgain()).toMatchObject({ id: 1, isEarlier: false })
  payments[0] = { id: 1, outcome: 'done', result: null }
  expect(await payAgain()).toMatchObject({ id: 1, isEarlier: true, outcome: 'done' })
  expect(payments).toHaveLength(2)
})

test('waits for the decision of the bank after a lost response', async () => {
  const outcomes: Outcome[] = ['pending', 'pending', 'done']
  let isSent = false
  const request = new SingleRequest('order', async () =>
    isSent ? [{ id: 1, outcome: outcomes.shift() ?? 'done', result: null }] : [],
  )
  const pay = () => {
    isSent = true
    return Promise.reject(new Error('The connection was lost'))
  }
  expect(await request.run(pay)).toMatchObject({ outcome: 'done', isEarlier: false })
})

test('does not report a refusal if the server refuses the lookup after a request', async () => {
  const refuse = () => Promise.reject(new Refusal())
  let isSent = false
  const request = new SingleRequest('order', async () => (isSent ? refuse() : []))
  const send = () => {
    isSent = true
    return refuse()
  }
  await expect(request.run(send)).rejects.not.toBeInstanceOf(Refusal)
  await expect(request.run(send)).rejects.not.toBeInstanceOf(Refusal)
  expect(request.isUnclear).toBe(true)
  await expect(sendOrFind(refuse, refuse)).rejects.not.toBeInstanceOf(Refusal)
})

describe('after a lost response, as long as the server has no record', () => {
  const send = jest.fn()
  const tryToPay = async (isAnother?: boolean, hidesPending = false) => {
    const request = new SingleRequest('order', async () => [], { hidesPending })
    await request.run(send, isAnother).catch(() => {})
    return [send.mock.calls.length, request.isUnclear]
  }

  beforeEach(async () => {
    jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'setTimeout', 'setInterval'] })
    send
      .mockReset()
      .mockRejectedValueOnce(new Error('The connection was lost'))
      .mockResolvedValue(successfulRecord(null))
    expect(await tryToPay()).toEqual([1, true])
  })
  afterEach(() => jest.useRealTimers())

  test('sends the request again only if the customer agrees', async () => {
    jest.setSystemTime(Date.now() + 100_000)
    expect(await tryToPay()).toEqual([1, true])
    expect(await tryToPay(true)).toEqual([2, false])
  })

  test('sends the request again if the server can no longer be processing it', async () => {
    jest.setSystemTime(Date.now() + 120_000)
    expect(await tryToPay()).toEqual([2, false])
  })

  test('does not ask forever if the clock of the phone was set back', async () => {
    jest.setSystemTime(Date.now() - 3_600_000)
    expect(await tryToPay()).toEqual([1, true])
    jest.setSystemTime(Date.now() + 120_000)
    expect(await tryToPay()).toEqual([2, false])
  })

  test('if the server hides pending payments, asks until the bank can no longer confirm the payment', async () => {
    jest.setSystemTime(Date.now() + 24 * 3_600_000)
    expect(await tryToPay(false, true)).toEqual([1, true])
    jest.setSystemTime(Date.now() + 6 * 24 * 3_600_000)
    expect(await tryToPay(false, true)).toEqual([2, false])
  })
})

test('does not ask the customer after an attempt without a connection, because nothing was sent', async () => {
  const send = jest.fn(async () => successfulRecord(null))
  const getRecords = jest.fn(async (): Promise<ServerRecord<null>[]> => [])
  getRecords.mockRejectedValueOnce(new Error('No connection'))
  const request = new SingleRequest('order', getRecords)
  await expect(request.run(send)).rejects.toThrow('No connection')
  expect([send.mock.calls.length, request.isUnclear]).toEqual([0, false])
  expect(await request.run(send)).toMatchObject({ outcome: 'done' })
})

test('waits for the first copy if the server refuses the second copy of a request that the phone has sent twice', async () => {
  let lookups = 0
  const getRecords = async () => {
    lookups += 1
    return lookups > 3 ? [successfulRecord(null, 1)] : []
  }
  const request = new SingleRequest('order', getRecords)
  const refuseToken = () => Promise.reject(new Refusal({ message: 'Token was already used.' }))
  expect(await request.run(refuseToken)).toMatchObject({ outcome: 'done' })
})

test.each([400, 402, 422])('reports a refusal by HTTP %i like any other refusal', async (status) => {
  const request = new SingleRequest('order', async () => [])
  const refuse = () => Promise.reject(new ApiError('status', 'Failed', status, { message: 'Out of stock', code: 'X' }))
  await expect(request.run(refuse)).rejects.toMatchObject({ name: 'Refusal', message: 'Out of stock', code: 'X' })
  expect(request.isUnclear).toBe(false)
})

test.each([
  [401, { message: 'Unauthorized' }],
  [408, { message: 'Timeout' }],
  [429, { message: 'Too many requests' }],
  [400, {}],
  [500, { message: 'Error' }],
])('treats HTTP %i with the body %j as unclear', async (status, body) => {
  const request = new SingleRequest('order', async () => [])
  await request.run(() => Promise.reject(new ApiError('status', 'Failed', status, body))).catch(() => {})
  expect(request.isUnclear).toBe(true)
})

test('keeps the attempts that an older version of the app has stored with fewer fields', async () => {
  await loseResponse()
  const stored = JSON.stringify(openRequests.values).replaceAll(',"isAnswered":false', '')
  await textStore.write('open_requests', stored)
  await openRequests.init()
  expect(isUnclear()).toBe(true)
})
