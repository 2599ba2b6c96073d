import i18next from 'i18next'
import { currentLanguage, loadTexts, showLanguage } from './texts'

const noTexts = async () => ({})

test('loads texts in the new language while the language is changing', async () => {
  const change = showLanguage('th')
  await loadTexts({ en: noTexts, th: async () => ({ greeting: 'สวัสดี' }), 'zh-HK': noTexts })
  await change
  expect(i18next.exists('greeting')).toBe(true)
})

test('keeps the last selected language if an earlier one finishes loading later', async () => {
  let finishLoading = (_: object): void => {}
  const slowTexts = new Promise<object>((resolve) => {
    finishLoading = resolve
  })
  await loadTexts({ en: noTexts, th: noTexts, 'zh-HK': () => slowTexts })
  const chinese = showLanguage('zh-HK')
  await showLanguage('en')
  finishLoading({})
  await chinese
  expect(currentLanguage()).toBe('en')
})
