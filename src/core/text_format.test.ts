import { fullNameOf } from './text_format'

test.each([
  ['Mei Ling', 'Chan', 'Mei Ling Chan'],
  ['大文', '陳', '陳大文'],
  ['มาลี', null, 'มาลี'],
  ['Daniel', '陳', 'Daniel 陳'],
])('combines %s and %s to %s', (firstName, lastName, fullName) => {
  expect(fullNameOf(firstName, lastName)).toBe(fullName)
})
