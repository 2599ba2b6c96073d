import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Language, languages } from '../core/language'

const folder = join(__dirname, '../../assets/translations')

test.each(readdirSync(join(folder, 'en')))('%s has the same keys and placeholders in all languages', (file) => {
  const english = placeholdersByKey('en', file)
  expect(placeholdersByKey('th', file)).toEqual(english)
  expect(placeholdersByKey('zh-HK', file)).toEqual(english)
})

test('all languages have the same files', () => {
  const [english, ...others] = languages.map((language) => readdirSync(join(folder, language)))
  for (const files of others) expect(files).toEqual(english)
})

test('each text is in only one file', () => {
  const keys = readdirSync(join(folder, 'en')).flatMap((file) => Object.keys(placeholdersByKey('en', file)))
  expect(keys.filter((key, index) => keys.indexOf(key) !== index)).toEqual([])
})

describe('consistent vocabulary', () => {
  const sandbox = join(__dirname, '../../sandbox')
  const files = [folder, sandbox].flatMap((root) =>
    readdirSync(root, { recursive: true, encoding: 'utf8' }).map((file) => join(root, file)),
  )
  const texts = files.filter((file) => /\.(json|ts)$/.test(file)).map((file) => readFileSync(file, 'utf8'))

  test.each([
    ['แฟลชเซล', /แฟลชเซลล์/],
    ['QR Code', /คิวอาร์|QR โค้ด/],
    ['แพ็กเกจ, and ระยะเวลา for its months', /แพลน/],
    ['จัดส่งสำเร็จ', /จัดส่งแล้ว|ได้รับแล้ว/],
    ['化驗所', /化驗室|實驗室/],
    ['應用程式', /(?<!應用)程式|\p{Script=Han} ?App(?![a-z])/u],
    ['送貨地址', /收件地址/],
    ['掃描次數', /套餐/],
    ['帳', /賬/],
    ['紀錄', /記錄/],
    ['個人檔案', /個人資料/],
    ['營養補充品', /(?<!營養)補充品/],
    ['二維碼', /QR (code|碼)(?=[^"']*\p{Script=Han})|\p{Script=Han} ?QR/u],
    ['報告範例', /報告樣本/],
    ['Premium', /尊尚/],
  ])('uses %s', (_, forbidden) => {
    expect(texts.flatMap((text) => text.match(forbidden)?.[0] ?? [])).toEqual([])
  })
})

function placeholdersByKey(language: Language, file: string): Record<string, readonly string[]> {
  const texts: unknown = JSON.parse(readFileSync(join(folder, language, file), 'utf8'))
  return Object.fromEntries(
    flattenTexts(texts).map(([key, text]) => [
      key,
      text === '' ? ['empty text'] : (text.match(/\{\{.*?\}\}/g) ?? []).sort(),
    ]),
  )
}

function flattenTexts(texts: unknown, path = ''): [string, string][] {
  if (typeof texts === 'string') return [[path, texts]]
  return Object.entries(texts as object).flatMap(([key, inner]) => flattenTexts(inner, `${path}.${key}`))
}
