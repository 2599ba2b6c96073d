import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { phone } from '../../../platform/phone'
import { DnaPreOnboardingBloc, DnaPreOnboardingLoaded, type DnaPreOnboardingState } from './dna_pre_onboarding_bloc'

const sandbox = useSandbox()

const load = () =>
  stateAfter(new DnaPreOnboardingBloc(), new DnaPreOnboardingLoaded(), ({ isEnabled }) => isEnabled !== null)
const firstPageSeen = { event: 'onboarding_page_1_loaded', parameters: {} }

test('has the pages of the server in their order, and counts the first one as seen', async () => {
  const { status, isEnabled, pages } = await load()
  expect({ status, isEnabled }).toEqual({ status: 'success', isEnabled: true })
  expect(pages.map(({ title }) => title?.en)).toEqual([
    'Your DNA, in plain words',
    'Small habits that fit you',
    'The whole family in one place',
  ])
  expect(phone.events().at(-1)).toEqual(firstPageSeen)
})

const page = { title: { EN: 'Hello' } }

test.each<[string, object, DnaPreOnboardingState['status']]>([
  ['is switched off', { body: { status: 'success', data: { isEnabled: false, pages: [page] } } }, 'success'],
  ['has no pages', { body: { status: 'success', data: { isEnabled: true } } }, 'success'],
  ['is missing', { body: { status: 'success' } }, 'success'],
  ['is refused', { body: { status: 'error' } }, 'failure'],
  ['can not be read', { body: '<html>' }, 'failure'],
  ['can not be reached', { drop: true }, 'failure'],
])('an introduction that %s is skipped', async (_, fault, status) => {
  const seenBefore = phone.events().length
  sandbox.faults({ path: '/api/users/on-boarding', ...fault })
  expect(await load()).toMatchObject({ status, isEnabled: false })
  expect(phone.events()).toHaveLength(seenBefore)
})
