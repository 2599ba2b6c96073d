import { useSandbox } from '../../sandbox/test_helpers'
import { phone } from '../platform/phone'
import { ApiError } from './api_error'
import { sendOrFind } from './lost_response'

useSandbox()

const refusal = { status: 'error', message: 'This kit is already registered.' }

test.each<[string, ApiError, isOffline: boolean, lookups: number]>([
  ['a lost response', new ApiError('connection', ''), false, 3],
  ['a failed request while the phone is offline', new ApiError('connection', ''), true, 1],
  ['a refusal', new ApiError('status', '', 400, refusal), false, 1],
])('after %s, looks for the result as often as it makes sense', async (_, error, isOffline, lookups) => {
  phone.offline(isOffline)
  const find = jest.fn(async () => null)
  await expect(sendOrFind(() => Promise.reject(error), find)).rejects.toBe(error)
  phone.offline(false)
  expect(find).toHaveBeenCalledTimes(lookups)
})
