import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import {
  CareQuizShowDnaResultBloc,
  CareQuizShowDnaResultLoaded,
  type CareQuizShowDnaResultState,
} from './care_quiz_show_dna_result_bloc'

const sandbox = useSandbox({ app: 'care' })
const summaryCall = '/api/care/members/dna-summary'

const isSettled = ({ status }: CareQuizShowDnaResultState) => status === 'success' || status === 'failure'
const load = async (bloc = new CareQuizShowDnaResultBloc()) => {
  const { status, isKitReady, reports } = await stateAfter(bloc, new CareQuizShowDnaResultLoaded(), isSettled)
  return [status, isKitReady, reports.length]
}

test('loads reports once the kit is ready', async () => {
  await signInAs('member@velmor.example')
  expect(await load()).toEqual(['success', true, 4])
  await signInAs('lab@velmor.example')
  expect(await load()).toEqual(['success', false, 0])
})

test('accepts the error "Kit not ready", and fails for other errors', async () => {
  await signInAs('member@velmor.example')
  const bloc = new CareQuizShowDnaResultBloc()
  sandbox.addFaults({ path: summaryCall, body: { status: 'error', message: 'Not today' }, times: 1 })
  expect(await load(bloc)).toEqual(['failure', false, 0])
  for (const reason of [{ message: 'Kit not ready' }, { code: 'KIT_NOT_READY', message: 'ยังไม่มีผลตรวจ' }]) {
    sandbox.addFaults({ path: summaryCall, body: { status: 'error', ...reason }, times: 1 })
    expect(await load(bloc)).toEqual(['success', true, 0])
  }
})

test('sends no request for guests', async () => {
  await continueAsGuest()
  expect(await load()).toEqual(['failure', false, 0])
  expect(sandbox.requests(summaryCall)).toEqual([])
})
