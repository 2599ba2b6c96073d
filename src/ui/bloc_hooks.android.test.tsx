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
    super({ text: 'no list' })
    this.on(Loaded, async ({ text }, emit) => {
      await null
      emit({ text })
    })
  }
}

let currentBloc: ListBloc

function List() {
  const bloc = useBloc(() => new ListBloc())
  const text = useBlocState(bloc, (state) => state.text)
  const name = useSession((user) => user.firstName)
  useEffect(() => {
    currentBloc = bloc
    if (bloc.state.text === 'no list') bloc.add(new Loaded({ text: 'the old list' }))
  }, [bloc])
  return <Text>{`${name} sees ${text}`}</Text>
}

test('useBloc keeps the bloc of a hidden page and closes it when the page is removed', async () => {
  const page = (mode: 'visible' | 'hidden') => (
    <StrictMode>
      <Activity mode={mode}>
        <List />
      </Activity>
    </StrictMode>
  )
  const { rerender, unmount } = render(page('visible'))
  expect(await screen.findByText('Guest sees the old list')).toBeTruthy()

  rerender(page('hidden'))
  await act(async () => currentBloc.add(new Loaded({ text: 'the new list' })))
  rerender(page('visible'))
  expect(screen.getByText('Guest sees the new list')).toBeTruthy()

  await act(async () => void userRepository.update({ firstName: 'Mali' }))
  expect(screen.getByText('Mali sees the new list')).toBeTruthy()

  unmount()
  expect(currentBloc.isClosed).toBe(true)
})
