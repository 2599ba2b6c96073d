import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import type { TabControllers } from '../../state/tab_controllers'
import { DashboardContext } from '../dashboard_context'
import { goHome } from '../navigation/go_home'
import { Page } from './page'
import '../texts'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../navigation/go_home', () => ({ goHome: jest.fn() }))

test('a page that a link has opened leads home; a tab and a page without a title have no arrow', () => {
  const arrowOf = (page: ReactElement) => render(page).queryByTestId('back_button')
  render(<Page title="Order">{null}</Page>)
  fireEvent.press(screen.getByTestId('back_button'))
  expect(goHome).toHaveBeenCalledTimes(1)
  expect(arrowOf(<Page>{null}</Page>)).toBeNull()
  const tabs = {} as TabControllers
  expect(arrowOf(<DashboardContext value={tabs}>{<Page title="Profile">{null}</Page>}</DashboardContext>)).toBeNull()
})
