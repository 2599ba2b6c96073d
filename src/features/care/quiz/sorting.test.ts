import { moved, sortedChoiceIds } from './sorting'

const choices = [{ choiceId: 1 }, { choiceId: 2 }, { choiceId: 3 }]

test.each([
  ['the previous order', [3, 1, 2], [3, 1, 2]],
  ['the order from the server if there is a new choice', [3, 1], [1, 2, 3]],
  ['the order from the server if a choice was replaced', [3, 1, 4], [1, 2, 3]],
  ['the order from the server if there is no answer yet', undefined, [1, 2, 3]],
])('starts with %s', (_, choiceIds, order) => {
  expect(sortedChoiceIds(choices, { id: 7, choiceIds })).toEqual(order)
})

test('moves a choice up and down', () => {
  expect(moved([1, 2, 3, 4], 0, 2)).toEqual([2, 3, 1, 4])
  expect(moved([1, 2, 3, 4], 3, 1)).toEqual([1, 4, 2, 3])
})
