import { moved, sortedChoiceIds } from './sorting'

const choices = [{ choiceId: 1 }, { choiceId: 2 }, { choiceId: 3 }]

test.each([
  ['the order given before', [3, 1, 2], [3, 1, 2]],
  ['that of the server where a choice is new', [3, 1], [1, 2, 3]],
  ['that of the server where a choice is gone', [3, 1, 4], [1, 2, 3]],
  ['that of the server at first', undefined, [1, 2, 3]],
])('begins with %s', (_, choiceIds, order) => {
  expect(sortedChoiceIds(choices, { id: 7, choiceIds })).toEqual(order)
})

test('moves a choice up and down among the others', () => {
  expect(moved([1, 2, 3, 4], 0, 2)).toEqual([2, 3, 1, 4])
  expect(moved([1, 2, 3, 4], 3, 1)).toEqual([1, 4, 2, 3])
})
