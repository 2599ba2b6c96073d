import { act, render, screen } from '@testing-library/react-native'
import { Activity, StrictMode, useEffect } from 'react'
import { Text } from 'react-native'
import { Bloc, EventOf } from '../core/bloc'
import { userRepository } from '../session/user_repository'
import { useBloc, useBlocState, useSession } from './bloc_hooks'

jest.mock('../platform/text_store', () => require('../platform/text_store.node'))

class Loaded extends EventOf<ListBloc, { text: string }> {}
class ListBloc extends Bloc<{ readonly text: string }> {
  constructor() {
    super({ text: 'nothing' })
    this.on(Loaded, async ({ text }, emit) => {
      await null
      emit({ text })
    })
  }
}

let shown: ListBloc

function List() {
  const bloc = useBloc(() => new ListBloc())
  const text = useBlocState(bloc, (state) => state.text)
  const name = useSession((user) => user.firstName)
  useEffect(() => {
    shown = bloc
    if (bloc.state.text === 'nothing') bloc.add(new Loaded({ text: 'the list' }))
  }, [bloc])
  return <Text>{`${name} sees ${text}`}</Text>
}

test('a page keeps its controller while it is hidden, and closes it when it goes', async () => {
  const page = (mode: 'visible' | 'hidden') => (
    <StrictMode>
      <Activity mode={mode}>
        <List />
      </Activity>
    </StrictMode>
  )
  const { rerender, unmount } = render(page('visible'))
  expect(await screen.findByText('Guest sees the list')).toBeTruthy()

  rerender(page('hidden'))
  await act(async () => shown.add(new Loaded({ text: 'what is new' })))
  rerender(page('visible'))
  expect(screen.getByText('Guest sees what is new')).toBeTruthy()

  await act(async () => void userRepository.update({ firstName: 'Mali' }))
  expect(screen.getByText('Mali sees what is new')).toBeTruthy()

  unmount()
  expect(shown.isClosed).toBe(true)
})
