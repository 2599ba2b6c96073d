import { act, renderHook } from '@testing-library/react-native'
import { Bloc, EventOf } from '../../core/bloc'
import { setSessionCheck } from '../../session/session_end'
import { showProgressDialog } from '../dialogs/alerts'
import { useSubmission } from './submission'

jest.mock('../dialogs/alerts')

class Sent extends EventOf<FormBloc> {}
class FormBloc extends Bloc<{ readonly status: string }> {
  constructor() {
    super({ status: 'pure' })
    this.on(Sent, (_, emit) => {
      emit({ status: 'submissionInProgress' })
      emit({ status: 'submissionFailure' })
    })
  }
}

test.each([
  ['reports a failure as soon as the server has responded', false, ['progress closed', 'failure']],
  ['leaves the message to the app if the session has ended', true, ['progress closed']],
])('%s', async (_, hasEnded, expected) => {
  const seen: string[] = []
  setSessionCheck(async () => hasEnded)
  jest.mocked(showProgressDialog).mockReturnValue(() => seen.push('progress closed'))
  const bloc = new FormBloc()
  renderHook(() => useSubmission(bloc, { onSuccess: () => {}, onFailure: () => seen.push('failure') }))
  jest.useFakeTimers() // stops the clock
  await act(async () => bloc.add(new Sent()))
  expect(seen).toEqual(expected)
})
