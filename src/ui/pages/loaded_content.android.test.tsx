import { act, render, screen } from '@testing-library/react-native'
import i18next from 'i18next'
import { Text } from 'react-native'
import type { ApiStatus } from '../../api/reply'
import { showNotice } from '../dialogs/notice'
import { LoadedContent } from './loaded_content'
import '../texts'

jest.mock('../dialogs/notice', () => ({ showNotice: jest.fn() }))
jest.mock('../pictures/dna_loading', () => ({ DNALoading: () => null }))

test('keeps the content during a reload and after a failed reload', async () => {
  const page = (status: ApiStatus, errorMessage = '') => (
    <LoadedContent status={status} errorMessage={errorMessage} data={['kit']} onReload={() => {}}>
      {(kits) => <Text>{kits.join()}</Text>}
    </LoadedContent>
  )
  const { rerender } = render(page('inProgress'))
  const visibleAfter = (status: ApiStatus, errorMessage = '') => {
    rerender(page(status, errorMessage))
    return screen.queryByText('kit') ? 'content' : screen.queryByTestId('load_failed') ? 'failure' : 'loading'
  }
  expect(
    ['inProgress', 'failure', 'inProgress', 'success', 'inProgress'].map((status) => visibleAfter(status as ApiStatus)),
  ).toEqual(['loading', 'failure', 'loading', 'content', 'content'])
  expect(screen.getByLabelText('dialog.pleaseWait')).toBeTruthy()
  expect(showNotice).not.toHaveBeenCalled()
  expect(visibleAfter('failure', 'Not now')).toBe('content')
  await act(() => i18next.changeLanguage('th'))
  expect(jest.mocked(showNotice).mock.calls).toEqual([['Not now']])
  expect([visibleAfter('initial'), visibleAfter('failure')]).toEqual(['loading', 'failure'])
})
