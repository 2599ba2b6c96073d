import { render, screen } from '@testing-library/react-native'
import { Markdown } from './markdown'

test('screen readers get paragraphs without word joiners, and the system settings do not enlarge paragraphs', () => {
  render(<Markdown text="ดู**ผลตรวจ**ใน[อีเมลของคุณ](https://velmor.example)" />)
  expect(screen.getByLabelText('ดูผลตรวจในอีเมลของคุณ')).toHaveProp('allowFontScaling', false)
})
