import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

const folder = join(__dirname, '../../assets/translations')

test.each(readdirSync(join(folder, 'en')))('%s says the same in every language', (file) => {
  const english = placeholdersByKey('en', file)
  expect(placeholdersByKey('th', file)).toEqual(english)
  expect(placeholdersByKey('zh-HK', file)).toEqual(english)
})

test('no language has a file of its own', () => {
  const [english, ...others] = ['en', 'th', 'zh-HK'].map((language) => readdirSync(join(folder, language)))
  for (const files of others) expect(files).toEqual(english)
})

test('no two files share a section, since one would take the place of the other', () => {
  const files = readdirSync(join(folder, 'en')).map((file) => readFileSync(join(folder, 'en', file), 'utf8'))
  const sections = files.flatMap((file) => Object.keys(JSON.parse(file)))
  expect(sections.filter((name, place) => sections.indexOf(name) !== place)).toEqual([])
})

function placeholdersByKey(language: string, file: string): Record<string, readonly string[]> {
  const texts: unknown = JSON.parse(readFileSync(join(folder, language, file), 'utf8'))
  return Object.fromEntries(
    textsIn(texts)
      // Only English tells one from many.
      .filter(([key]) => !key.endsWith('_one'))
      .map(([key, text]) => [key, text === '' ? ['nothing'] : (text.match(/\{\{.*?\}\}/g) ?? []).sort()]),
  )
}

function textsIn(texts: unknown, path = ''): [string, string][] {
  if (typeof texts === 'string') return [[path, texts]]
  return Object.entries(texts as object).flatMap(([key, inner]) => textsIn(inner, `${path}.${key}`))
}
