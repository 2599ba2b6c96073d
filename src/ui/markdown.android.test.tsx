import { fireEvent, render, screen } from '@testing-library/react-native'
import { buildSettings } from '../../sandbox/build_settings'
import { installBuildSettings } from '../session/build_settings'
import { Markdown } from './markdown'
import { push } from './navigation/navigation'

jest.mock('./navigation/navigation')
beforeAll(() => installBuildSettings(buildSettings(4000, 'dna')))
beforeEach(() => jest.clearAllMocks())

test('screen readers get paragraphs without word joiners, and the system settings do not enlarge paragraphs', () => {
  render(<Markdown text="ดู**ผลตรวจ**ใน[อีเมลของคุณ](https://velmor.example)" />)
  expect(screen.getByLabelText('ดูผลตรวจในอีเมลของคุณ')).toHaveProp('allowFontScaling', false)
})

test.each([
  ['https://partner.example/a', 'https://partner.example/a'],
  ['http://partner.example/a', 'https://partner.example/a'],
  ['/research', 'http://127.0.0.1:4000/research'],
  ['javascript:alert(1)', null],
])('a link to %s opens %s', (href, url) => {
  render(<Markdown text={`Read [more](${href})`} />)
  fireEvent.press(screen.getByText('more'))
  expect(jest.mocked(push).mock.calls).toEqual(url ? [['/webview', { title: 'more', url }]] : [])
})
