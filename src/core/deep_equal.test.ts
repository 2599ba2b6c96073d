import { deepEqual } from './deep_equal'

test.each([
  [true, { a: [1, new Map([['b', new Date(5)]])] }, { a: [1, new Map([['b', new Date(5)]])] }],
  [false, { a: undefined }, { b: undefined }],
  [false, [1, 2], [1, 2, 3]],
  // These objects differ, but have no enumerable properties to compare.
  [false, new URL('https://a.example'), new URL('https://b.example')],
  [false, new File(['a'], 'photo.jpg'), new File(['b'], 'photo.jpg')],
  [false, new Error('a'), new Error('b')],
])('returns %s in case %#', (expected, a, b) => {
  expect(deepEqual(a, b)).toBe(expected)
})
