import { deepEqual } from './deep_equal'

test.each([
  [
    'nested objects with equal content',
    true,
    { a: [1, new Map([['b', new Date(5)]])] },
    { a: [1, new Map([['b', new Date(5)]])] },
  ],
  ['objects with different keys', false, { a: undefined }, { b: undefined }],
  ['arrays of different length', false, [1, 2], [1, 2, 3]],
  ['different URLs', false, new URL('https://a.example'), new URL('https://b.example')],
  ['different files', false, new File(['a'], 'photo.jpg'), new File(['b'], 'photo.jpg')],
  ['different errors', false, new Error('a'), new Error('b')],
])('for %s, returns %s', (_, expected, a, b) => {
  expect(deepEqual(a, b)).toBe(expected)
})
