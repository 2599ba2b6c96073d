import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { FetchEvent, MyQRKORVABloc, type MyQRKORVAState } from './my_qr_korva_bloc'

const sandbox = useSandbox()
const hasEnded = ({ status }: MyQRKORVAState) => status === 'success' || status === 'failure'
const code = { personalizedToken: 'velmor-1001-2001', kitCode: 'VD24A10387', isPremium: true }

test('loads the QR code without waiting for the cafe data, and keeps that data if it fails to reload', async () => {
  await signInAs('member@velmor.example')
  const cafeCall = '/api/users/korva-qr-content'
  const isComplete = ({ status, cafe }: MyQRKORVAState) => status === 'success' && cafe !== undefined
  const release = sandbox.hold(cafeCall, { status: 500, times: 1 })
  const bloc = new MyQRKORVABloc()
  expect(await stateAfter(bloc, new FetchEvent(), hasEnded)).toMatchObject({ status: 'success', code, cafe: undefined })
  release()
  expect(await stateAfter(bloc, new FetchEvent(), isComplete)).toMatchObject({ code })
  const cafe = { branches: ['Korva Ari', 'Korva Thonglor', 'Korva Sathorn'] }
  await untilIdle()
  expect(bloc.state).toMatchObject({ code, cafe })
  sandbox.addFaults({ path: cafeCall, body: { status: 'error' }, times: 1 })
  await stateAfter(bloc, new FetchEvent(), hasEnded)
  await untilIdle()
  expect(bloc.state).toMatchObject({ status: 'success', code, cafe })
})

test('fails for members without a kit and for guests', async () => {
  const fetchCode = () => stateAfter(new MyQRKORVABloc(), new FetchEvent(), hasEnded)
  await signInAs('nokit@velmor.example')
  expect(await fetchCode()).toMatchObject({ status: 'failure', code: null })
  await continueAsGuest()
  const before = sandbox.requests().length
  expect(await fetchCode()).toMatchObject({ status: 'failure', code: null })
  expect(sandbox.requests()).toHaveLength(before)
})
