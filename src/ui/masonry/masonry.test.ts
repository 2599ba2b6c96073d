import { type Masonry, masonryOf, placesOf, towards, withHeight } from './masonry'

/** Even ones are always higher. */
const heightOf = (index: number): number => (index % 2 === 0 ? 320 : 240)
const SCREEN = 700

/** Draws what is alive, as a phone does, until nothing changes any more. */
function settle(masonry: Masonry, offset: number, itemCount: number): Masonry {
  const drawn = masonry.rows.reduce(
    (now, { columns }, place) =>
      place < now.first || place >= now.end
        ? now
        : columns.reduce(
            (all, column, number) =>
              withHeight(
                all,
                place,
                number,
                column.reduce((height, index) => height + heightOf(index), 0),
              ),
            now,
          ),
    masonry,
  )
  const next = towards(drawn, {
    from: offset - SCREEN,
    to: offset + 2 * SCREEN,
    keepsOthers: false,
    columnCount: 2,
    itemCount,
  })
  const isDone = next.rows === masonry.rows && next.first === masonry.first && next.end === masonry.end
  return isDone ? next : settle(next, offset, itemCount)
}

const aliveItems = ({ rows, first, end }: Masonry) =>
  rows
    .slice(first, end)
    .flatMap(({ columns }) => columns.flat())
    .sort((a, b) => a - b)
const bottomsOf = ({ rows }: Masonry) =>
  [0, 1].map((column) => rows.reduce((bottom, { heights }) => bottom + (heights[column] ?? 0), 0))

test('only what is near the screen is alive, and both columns end at about the same height', () => {
  let masonry = settle(masonryOf(2, 100), 0, 100)
  expect(aliveItems(masonry)).toEqual(Array.from({ length: 12 }, (_, index) => index))
  for (let offset = 0; offset < 14_000; offset += SCREEN) {
    masonry = settle(masonry, offset, 100)
    expect(aliveItems(masonry).length).toBeLessThan(25)
  }
  expect(masonry.rows.flatMap(({ columns }) => columns.flat()).sort((a, b) => a - b)).toHaveLength(100)
  const [left = 0, right = 0] = bottomsOf(masonry)
  expect(left + right).toBe(50 * (320 + 240))
  expect(Math.abs(left - right)).toBeLessThan(320)
  const back = settle(masonry, 0, 100)
  expect(aliveItems(back)[0]).toBe(0)
  expect(placesOf(back.rows)).toEqual(placesOf(masonry.rows))
})

test('a row reaches up into what the one above has left free', () => {
  const rows = [
    { columns: [[0], [1]], heights: [300, 200] },
    { columns: [[2], [3]], heights: [100, 250] },
  ]
  expect(placesOf(rows)).toEqual([
    { top: 0, height: 300, leads: [0, 0] },
    { top: 300, height: 150, leads: [0, -100] },
  ])
})

test('a list that has become shorter leaves no gap, and can grow again', () => {
  const long = settle(masonryOf(2, 12), 0, 12)
  const short = settle(long, 0, 5)
  expect(short.rows).toHaveLength(2)
  expect(aliveItems(settle(short, 0, 12))).toEqual(aliveItems(long))
  expect(aliveItems(settle(masonryOf(2, 0), 0, 12))).toEqual(aliveItems(long))
})
