import { placeBubble, type Rectangle } from './placement'
import { Tour } from './tour'

describe('a bubble of 150 by 80 on a screen of 400 by 800', () => {
  const area = { x: 0, y: 0, width: 400, height: 800 }
  const bubble = { width: 150, height: 80 }
  const hole = (centre: number, y: number, height = 40): Rectangle => ({ x: centre - 20, y, width: 40, height })

  test.each([
    ['in the middle', 200, { x: 125, arrowX: 66 }],
    ['at the left edge', 20, { x: 0, arrowX: 11 }],
    ['at the right edge', 380, { x: 250, arrowX: 150 - 11 - 18 }],
    ['in the corner', 2, { x: 0, arrowX: 8 }],
  ])('%s', (_, centre, expected) => {
    expect(placeBubble(hole(centre, 300), bubble, area)).toMatchObject(expected)
  })

  test.each([
    ['below where there is room', hole(200, 300), { y: 364, isBelow: true }],
    ['above at the lower edge', hole(200, 700), { y: 596, isBelow: false }],
    [
      'below where there is room on neither side, but not over the edge',
      hole(200, 100, 600),
      { y: 720, isBelow: true },
    ],
  ])('%s', (_, target, expected) => {
    expect(placeBubble(target, bubble, area)).toMatchObject(expected)
  })

  test('a long text takes the side on which it fits', () => {
    expect(placeBubble(hole(200, 560), { width: 150, height: 200 }, area)).toMatchObject({ y: 336, isBelow: false })
  })
})

test('a tour goes on step by step, and tells of each', () => {
  const tour = new Tour()
  const told: string[] = []
  tour.listener = {
    onStart: (index, key) => told.push(`start ${index} ${key}`),
    onComplete: (index, key) => told.push(`complete ${index} ${key}`),
  }
  tour.startShowCase([])
  tour.completed('a')
  expect([tour.activeKey, ...told]).toEqual([null])

  tour.startShowCase(['a', 'b'])
  tour.completed('b')
  tour.completed('a')
  tour.completed('b')
  expect([tour.activeKey, ...told]).toEqual([null, 'start 0 a', 'complete 0 a', 'start 1 b', 'complete 1 b'])

  tour.startShowCase(['a', 'b'])
  tour.dismiss()
  tour.completed('a')
  expect([tour.activeKey, ...told.slice(4)]).toEqual([null, 'start 0 a'])
})
