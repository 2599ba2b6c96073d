import { PageHistory } from './page_history'

const at = (path: string) => `https://member.velmor.example${path}`
const start = at('/report?language=en')

test.each<[string, readonly string[], readonly (string | null)[]]>([
  ['from the first page, out', ['/report?language=en'], [null]],
  ['page by page', ['/report?language=en', '/b', '/c'], ['/b', '/report?language=en', null]],
  ['past a page that only leads on', ['/b', '/care/redirect?to=c', '/c'], ['/b', '/report?language=en', null]],
  ['past the first one that does so', ['/care/redirect?to=c', '/c'], ['/report?language=en', null]],
  ['not twice to a page that was there before', ['/b', '/c', '/b'], ['/report?language=en', null]],
  ['out, once a link has led to the first page', ['/b', '/report?language=en'], [null]],
  ['not to other states of the first page', ['/report?language=en&tab=2'], [null]],
])('goes back %s', (_, visited, expected) => {
  const history = new PageHistory(start)
  for (const path of visited) history.add(at(path))
  const steps = expected.map(() => {
    const target = history.back()
    if (target !== null) history.add(target)
    return target
  })
  expect(steps).toEqual(expected.map((path) => path && at(path)))
})
