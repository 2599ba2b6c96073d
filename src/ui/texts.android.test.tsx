import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { showLanguage, useLanguage } from './texts'

const ServerText = () => <Text>{{ en: 'News', th: 'ข่าว', 'zh-HK': '消息' }[useLanguage()]}</Text>

test('useLanguage updates texts from the server when the language changes', async () => {
  render(<ServerText />)
  await act(() => showLanguage('th'))
  expect(screen.getByText('ข่าว')).toBeTruthy()
})
