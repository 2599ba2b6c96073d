import { placeBubble, type Rectangle } from './placement'
import { Tour } from './tour'

describe('placeBubble', () => {
  const area = { x: 0, y: 0, width: 400, height: 800 }
  const bubble = { width: 150, height: 80 }
  const target = (center: number, y: number, height = 40): Rectangle => ({ x: center - 20, y, width: 40, height })

  test.each([
    ['in the middle', 200, { x: 125, arrowX: 66 }],
    ['at the left edge', 20, { x: 0, arrowX: 11 }],
    ['at the right edge', 380, { x: 250, arrowX: 150 - 11 - 18 }],
    ['partly outside the screen', 2, { x: 0, arrowX: 8 }],
  ])('points the arrow at a target %s', (_, center, expected) => {
    expect(placeBubble(target(center, 300), bubble, area)).toMatchObject(expected)
  })

  test.each([
    ['below the target by default', target(200, 300), { y: 364, isBelow: true }],
    ['above a target at the bottom of the screen', target(200, 700), { y: 596, isBelow: false }],
    ['at the bottom of the screen if neither side has enough room', target(200, 100, 600), { y: 720, isBelow: true }],
  ])('places the bubble %s', (_, highlight, expected) => {
    expect(placeBubble(highlight, bubble, area)).toMatchObject(expected)
  })

  test('places a tall bubble on the side with enough room', () => {
    expect(placeBubble(target(200, 560), { width: 150, height: 200 }, area)).toMatchObject({ y: 336, isBelow: false })
  })
})

test('runs the steps in order and reports their start and completion', () => {
  const tour = new Tour()
  const reports: string[] = []
  tour.listener = {
    onStart: (index, key) => reports.push(`start ${index} ${key}`),
    onComplete: (index, key) => reports.push(`complete ${index} ${key}`),
  }
  tour.startShowCase([])
  tour.completed('a')
  expect([tour.activeKey, ...reports]).toEqual([null])

  tour.startShowCase(['a', 'b'])
  tour.completed('b')
  tour.completed('a')
  tour.completed('b')
  expect([tour.activeKey, ...reports]).toEqual([null, 'start 0 a', 'complete 0 a', 'start 1 b', 'complete 1 b'])

  tour.startShowCase(['a', 'b'])
  tour.dismiss()
  tour.completed('a')
  expect([tour.activeKey, ...reports.slice(4)]).toEqual([null, 'start 0 a'])
})
