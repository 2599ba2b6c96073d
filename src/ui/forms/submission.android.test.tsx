import { renderHook } from '@testing-library/react-native'
import { Bloc, EventOf } from '../../core/bloc'
import { useSubmission } from './submission'

jest.mock('../../authentication/authentication_bloc', () => ({ authenticationBloc: () => ({ state: {} }) }))

class Sent extends EventOf<FormBloc, { errorMessage: string }> {}
class FormBloc extends Bloc<{ readonly status: string; readonly errorMessage: string }> {
  constructor() {
    super({ status: 'pure', errorMessage: '' })
    this.on(Sent, ({ errorMessage }, emit) => {
      emit({ status: 'submissionInProgress' })
      emit({ status: 'submissionFailure', errorMessage })
    })
  }
}

test('opens an error page immediately, but reports other failures after a delay', async () => {
  jest.useFakeTimers()
  const bloc = new FormBloc()
  const seen: string[] = []
  renderHook(() =>
    useSubmission(bloc, {
      onSuccess: () => {},
      openErrorPage: ({ errorMessage }) => errorMessage === 'unconfirmed' && seen.push('error page') > 0,
      onFailure: ({ errorMessage }) => seen.push(errorMessage) > 0,
    }),
  )
  bloc.add(new Sent({ errorMessage: 'unconfirmed' }))
  bloc.add(new Sent({ errorMessage: 'wrong password' }))
  expect(seen).toEqual(['error page'])
  await jest.advanceTimersByTimeAsync(2000)
  expect(seen).toEqual(['error page', 'wrong password'])
})
