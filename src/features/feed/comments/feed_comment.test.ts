import { inAllSkinTones } from './emoji'
import { ageOf } from './feed_comment'

test.each([
  [-500, 'moment', 0],
  [59, 'moment', 0],
  [90, 'minutes', 1],
  [2 * 3600, 'hours', 2],
  [49 * 3600, 'days', 2],
])('what was written %i seconds ago is %s old', (seconds, unit, number) => {
  const now = Date.now()
  expect(ageOf({ moment: now - seconds * 1000, clock: 'thai' }, now)).toEqual({ unit, number })
})

test('a skin tone stands right behind the hand or the person', () => {
  expect(['👍', '✌️', '👩‍⚕️'].map((emoji) => inAllSkinTones(emoji)[1])).toEqual(['👍🏻', '✌🏻', '👩🏻‍⚕️'])
})
