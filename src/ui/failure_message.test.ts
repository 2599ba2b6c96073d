import type { Fault } from '../../sandbox/controls'
import { useSandbox } from '../../sandbox/test_helpers'
import { DioVelmorClient } from '../api/client'
import { accepted, reasonOf } from '../api/load_and_send'
import { readOutcome } from '../api/reply'
import { failureMessage } from './failure_message'
import { showLanguage } from './texts'

const sandbox = useSandbox()
beforeAll(() => showLanguage('en'))

const noConnection = 'Please check your connection and try again.'
const noReason = 'Something went wrong'

test.each<[string, Omit<Fault, 'path'>, string]>([
  ['lost request', { drop: true }, noConnection],
  ['lost response', { loseResponse: true }, noConnection],
  ['refusal with a reason', { body: { status: 'error', message: 'It is sold out.' } }, 'It is sold out.'],
  ['refusal without a reason', { body: { status: 'error' } }, noReason],
  ['HTTP 400 with a reason', { status: 400, body: { message: 'It is sold out.' } }, 'It is sold out.'],
  ['HTTP 500', { status: 500, body: { message: 'TypeError: x is undefined' } }, noReason],
  ['HTTP 504 of a proxy', { status: 504, body: '<html>Gateway timeout</html>' }, noReason],
  ['expired session', { status: 401 }, noReason],
  ['page instead of JSON', { body: '<html>Welcome to this café</html>' }, noReason],
  ['reply with an invalid format', { body: { status: 7 } }, noReason],
])('explains a failed request to the user: %s', async (_, fault, text) => {
  sandbox.addFaults({ path: '/api/users/account', ...fault })
  const request = new DioVelmorClient().post('users/account', {}).then(readOutcome).then(accepted)
  const error = await request.catch((failure) => failure)
  expect(failureMessage(reasonOf(error))).toBe(text)
})

test('an error in the app is not reported as a connection problem', () => {
  expect(failureMessage(reasonOf(new Error('no photo')))).toBe(noReason)
})

test('a page can replace the general error message', () => {
  expect(failureMessage(reasonOf(new Error('no photo')), 'The photo was not sent.')).toBe('The photo was not sent.')
})
