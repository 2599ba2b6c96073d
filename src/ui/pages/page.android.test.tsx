import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import type { TabControllers } from '../../state/tab_controllers'
import { DashboardContext } from '../dashboard_context'
import { goHome } from '../navigation/go_home'
import { Page } from './page'
import '../texts'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../navigation/go_home', () => ({ goHome: jest.fn() }))

test('opens home with the back button if no page is below, and hides the button on tabs and untitled pages', () => {
  const backButtonOf = (page: ReactElement) => render(page).queryByTestId('back_button')
  render(<Page title="Order">{null}</Page>)
  fireEvent.press(screen.getByTestId('back_button'))
  expect(goHome).toHaveBeenCalledTimes(1)
  expect(backButtonOf(<Page>{null}</Page>)).toBeNull()
  const tabs = {} as TabControllers
  expect(
    backButtonOf(<DashboardContext value={tabs}>{<Page title="Profile">{null}</Page>}</DashboardContext>),
  ).toBeNull()
})
