import { act, render, screen } from '@testing-library/react-native'
import type { CareConsultStatusData } from '../../../api/care/subscription'
import { DialogHost } from '../../../ui/dialogs/dialog_host'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { careTexts } from '../texts'
import { showGoogleMeetModal } from './meeting_modal'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn() }))
jest.mock('../../../state/launch_url', () => ({ launchUrl: jest.fn() }))

const consultation: CareConsultStatusData = {
  consultId: 1,
  status: 'APPROVED',
  startAt: null,
  endAt: null,
  date: null,
  scheduleDate: null,
  isArchive: false,
  meetingLink: null,
  doctorInfo: { name: 'Pimchanok', image: null },
}

test('translates the whole sheet if the language changes while it is open', async () => {
  await showLanguage('en')
  await loadTexts(careTexts)
  render(<DialogHost>{null}</DialogHost>)
  act(() => void showGoogleMeetModal(consultation))
  expect(screen.getByText('Your doctor')).toBeTruthy()
  await act(() => showLanguage('zh-HK'))
  expect(screen.queryAllByText(/[a-z]{3}/).map(({ props }) => props.children)).toEqual(['Pimchanok', 'Google Meet'])
})
