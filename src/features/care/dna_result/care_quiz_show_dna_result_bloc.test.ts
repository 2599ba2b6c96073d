import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { goOnAsGuest, signInAs } from '../../../../sandbox/visitors'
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

test('a result is there once the kit has been read', async () => {
  await signInAs('member@velmor.example')
  expect(await load()).toEqual(['success', true, 4])
  await signInAs('lab@velmor.example')
  expect(await load()).toEqual(['success', false, 0])
})

test('only the refusal that the kit is not ready is none', async () => {
  await signInAs('member@velmor.example')
  const bloc = new CareQuizShowDnaResultBloc()
  sandbox.faults({ path: summaryCall, body: { status: 'error', message: 'Not today' }, times: 1 })
  expect(await load(bloc)).toEqual(['failure', false, 0])
  sandbox.faults({ path: summaryCall, body: { status: 'error', message: 'Kit not ready' }, times: 1 })
  expect(await load(bloc)).toEqual(['success', true, 0])
})

test('no call is made for guests', async () => {
  await goOnAsGuest()
  expect(await load()).toEqual(['failure', false, 0])
  expect(sandbox.requests(summaryCall)).toEqual([])
})
