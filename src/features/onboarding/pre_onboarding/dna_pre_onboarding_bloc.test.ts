import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { phone } from '../../../platform/phone'
import { DnaPreOnboardingBloc, DnaPreOnboardingLoaded, type DnaPreOnboardingState } from './dna_pre_onboarding_bloc'

const sandbox = useSandbox()

const load = () =>
  stateAfter(new DnaPreOnboardingBloc(), new DnaPreOnboardingLoaded(), ({ isEnabled }) => isEnabled !== null)
const firstPageView = { event: 'onboarding_page_1_loaded', parameters: {} }

test('loads the pages, and logs a view of the first one', async () => {
  const { status, isEnabled, pages } = await load()
  expect({ status, isEnabled }).toEqual({ status: 'success', isEnabled: true })
  expect(pages.map(({ title }) => title?.en)).toEqual([
    'Your DNA, in plain words',
    'Small habits that fit you',
    'The whole family in one place',
  ])
  expect(phone.events().at(-1)).toEqual(firstPageView)
})

const page = { title: { EN: 'Hello' } }

test.each<[string, object, DnaPreOnboardingState['status']]>([
  ['it is disabled', { body: { status: 'success', data: { isEnabled: false, pages: [page] } } }, 'success'],
  ['it has no pages', { body: { status: 'success', data: { isEnabled: true } } }, 'success'],
  ['the response is empty', { body: { status: 'success' } }, 'success'],
  ['the server returns an error', { body: { status: 'error' } }, 'failure'],
  ['the response is invalid', { body: '<html>' }, 'failure'],
  ['the connection is lost', { drop: true }, 'failure'],
])('skips the introduction if %s', async (_, fault, status) => {
  const eventCount = phone.events().length
  sandbox.addFaults({ path: '/api/users/on-boarding', ...fault })
  expect(await load()).toMatchObject({ status, isEnabled: false })
  expect(phone.events()).toHaveLength(eventCount)
})
