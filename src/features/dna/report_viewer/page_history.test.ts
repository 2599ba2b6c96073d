import { PageHistory } from './page_history'

const at = (path: string) => `https://member.velmor.example${path}`
const start = at('/report?language=en')

test.each<[string, readonly string[], readonly (string | null)[]]>([
  ['returns null on the first page', ['/report?language=en'], [null]],
  ['goes back page by page', ['/report?language=en', '/b', '/c'], ['/b', '/report?language=en', null]],
  ['skips a redirect', ['/b', '/care/redirect?to=c', '/c'], ['/b', '/report?language=en', null]],
  ['skips a redirect from the first page', ['/care/redirect?to=c', '/c'], ['/report?language=en', null]],
  ['returns to a page only once if the user has opened it twice', ['/b', '/c', '/b'], ['/report?language=en', null]],
  ['returns null after a link to the first page', ['/b', '/report?language=en'], [null]],
  ['ignores other query parameters of the first page', ['/report?language=en&tab=2'], [null]],
])('%s', (_, visited, expected) => {
  const history = new PageHistory(start)
  for (const path of visited) history.add(at(path))
  const steps = expected.map(() => {
    const target = history.back()
    if (target !== null) history.add(target)
    return target
  })
  expect(steps).toEqual(expected.map((path) => path && at(path)))
})
