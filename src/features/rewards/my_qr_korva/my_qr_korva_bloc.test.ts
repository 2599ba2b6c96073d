import { aWhile, stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { goOnAsGuest, signInAs } from '../../../../sandbox/visitors'
import { FetchEvent, MyQRKORVABloc, type MyQRKORVAState } from './my_qr_korva_bloc'

const sandbox = useSandbox()
const hasEnded = ({ status }: MyQRKORVAState) => status === 'success' || status === 'failure'
const code = { personalizedToken: 'velmor-1001-2001', kitCode: 'VD24A10387', isPremium: true }

test('the code is there, with the cafe or without it', async () => {
  await signInAs('member@velmor.example')
  const cafeCall = { path: '/api/users/korva-qr-content', times: 1 }
  const isWhole = ({ status, cafe }: MyQRKORVAState) => status === 'success' && cafe !== undefined
  sandbox.faults({ ...cafeCall, delayMs: 100, status: 500 })
  const bloc = new MyQRKORVABloc()
  expect(await stateAfter(bloc, new FetchEvent(), hasEnded)).toMatchObject({ status: 'success', code, cafe: undefined })
  expect(await stateAfter(bloc, new FetchEvent(), isWhole)).toMatchObject({ code })
  const cafe = { branches: ['Korva Ari', 'Korva Thonglor', 'Korva Sathorn'] }
  await aWhile()
  expect(bloc.state).toMatchObject({ code, cafe })
  sandbox.faults({ ...cafeCall, body: { status: 'error' } })
  await stateAfter(bloc, new FetchEvent(), hasEnded)
  await aWhile()
  expect(bloc.state).toMatchObject({ status: 'success', code, cafe })
})

test('nobody gets half a code', async () => {
  const fetchCode = () => stateAfter(new MyQRKORVABloc(), new FetchEvent(), hasEnded)
  await signInAs('nokit@velmor.example')
  expect(await fetchCode()).toMatchObject({ status: 'failure', code: null })
  await goOnAsGuest()
  const before = sandbox.requests().length
  expect(await fetchCode()).toMatchObject({ status: 'failure', code: null })
  expect(sandbox.requests()).toHaveLength(before)
})
