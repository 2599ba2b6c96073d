import i18next from 'i18next'
import { currentLanguage, loadTexts, showLanguage } from './texts'

const none = async () => ({})

test('a screen that opens while the language changes speaks the new one', async () => {
  const change = showLanguage('th')
  await loadTexts({ en: none, th: async () => ({ greeting: 'สวัสดี' }), 'zh-HK': none })
  await change
  expect(i18next.exists('greeting')).toBe(true)
})

test('of two languages picked in haste the last one stays', async () => {
  let arrive = (_: object): void => {}
  const late = new Promise<object>((resolve) => {
    arrive = resolve
  })
  await loadTexts({ en: none, th: none, 'zh-HK': () => late })
  const chinese = showLanguage('zh-HK')
  await showLanguage('en')
  arrive({})
  await chinese
  expect(currentLanguage()).toBe('en')
})
