import { inAllSkinTones } from './emoji'
import { timeSince } from './feed_comment'

test.each([
  [-500, 'moment', 0],
  [59, 'moment', 0],
  [90, 'minutes', 1],
  [2 * 3600, 'hours', 2],
  [49 * 3600, 'days', 2],
])('returns the age of a comment: %i seconds are %s', (seconds, unit, number) => {
  const now = Date.now()
  expect(timeSince({ moment: now - seconds * 1000, clock: 'thai' }, now)).toEqual({ unit, number })
})

test('inserts skin tones after the first character of an emoji', () => {
  expect(['👍', '✌️', '👩‍⚕️'].map((emoji) => inAllSkinTones(emoji)[1])).toEqual(['👍🏻', '✌🏻', '👩🏻‍⚕️'])
})
