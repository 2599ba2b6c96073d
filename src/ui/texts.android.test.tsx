import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { showLanguage, useLanguage } from './texts'

const TextOfServer = () => <Text>{{ en: 'News', th: 'ข่าว', 'zh-HK': '消息' }[useLanguage()]}</Text>

test('what a view shows of the servers follows the language', async () => {
  render(<TextOfServer />)
  await act(() => showLanguage('th'))
  expect(screen.getByText('ข่าว')).toBeTruthy()
})
