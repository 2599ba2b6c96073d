/** Some items that come into the list together. */
export interface Row {
  /** The places of the items in the list, column by column. */
  readonly columns: readonly (readonly number[])[]
  /** How high each column is in this row; 0 until it is drawn. */
  readonly heights: readonly number[]
}

export interface Masonry {
  readonly rows: readonly Row[]
  /** These rows are alive, the last one excluded. In place of the others there is only their height. */
  readonly first: number
  readonly end: number
}

interface Place {
  readonly top: number
  readonly height: number
  /** So far, column by column, a row reaches up into what those above have left free: 0 or less. */
  readonly leads: readonly number[]
}

/** The first items, to begin with. */
export function masonryOf(columnCount: number, itemCount: number): Masonry {
  return { rows: withNextRow([], columnCount, itemCount), first: 0, end: 1 }
}

export function placesOf(rows: readonly Row[]): readonly Place[] {
  let bottoms = rows[0]?.heights.map(() => 0) ?? []
  return rows.map(({ heights }) => {
    const top = Math.max(...bottoms)
    const leads = bottoms.map((bottom) => bottom - top)
    bottoms = bottoms.map((bottom, column) => bottom + (heights[column] ?? 0))
    return { top, leads, height: Math.max(...bottoms) - top }
  })
}

interface Reach {
  readonly from: number
  readonly to: number
  /** Rows out of reach stay for now. */
  readonly keepsOthers: boolean
  readonly columnCount: number
  readonly itemCount: number
}

/** The next step towards a list that is alive within reach: at most one row is new, and shows where the next one goes. */
export function towards(now: Masonry, { from, to, keepsOthers, columnCount, itemCount }: Reach): Masonry {
  const rows = now.rows.filter(({ columns }) => columns.flat().some((index) => index < itemCount))
  const places = placesOf(rows)
  const bottom = places.reduce((lowest, { top, height }) => Math.max(lowest, top + height), 0)
  const hasRoom = bottom < to && rows.every(isDrawn)
  const grown = hasRoom ? withNextRow(rows, columnCount, itemCount) : rows
  const isWithin = (_: unknown, place: number) => {
    const { top = bottom, height = 0 } = places[place] ?? {}
    return top + height >= from && top <= to
  }
  const first = grown.findIndex(isWithin)
  const end = grown.findLastIndex(isWithin) + 1
  return {
    rows: grown.length === now.rows.length ? now.rows : grown,
    first: keepsOthers ? Math.min(first, now.first) : first,
    end: keepsOthers ? Math.max(end, now.end) : end,
  }
}

/** The column of a row has turned out to be so high. */
export function withHeight(now: Masonry, place: number, column: number, height: number): Masonry {
  const row = now.rows[place]
  if (!row || row.heights[column] === height) return now
  return { ...now, rows: now.rows.with(place, { ...row, heights: row.heights.with(column, height) }) }
}

const isDrawn = ({ columns, heights }: Row): boolean =>
  columns.every((column, place) => column.length === 0 || heights[place] !== 0)

/** The next items, two for each column, go where there is most room. */
function withNextRow(rows: readonly Row[], columnCount: number, itemCount: number): readonly Row[] {
  const placed = rows.reduce((count, { columns }) => count + columns.flat().length, 0)
  if (placed >= itemCount) return rows
  const bottoms = Array.from({ length: columnCount }, (_, column) =>
    rows.reduce((bottom, { heights }) => bottom + (heights[column] ?? 0), 0),
  )
  const typicalHeight = bottoms.reduce((sum, bottom) => sum + bottom, 0) / placed || 1
  const columns = bottoms.map((): number[] => [])
  for (let index = placed; index < Math.min(itemCount, placed + 2 * columnCount); index += 1) {
    const shortest = bottoms.indexOf(Math.min(...bottoms))
    columns[shortest]?.push(index)
    bottoms[shortest] = (bottoms[shortest] ?? 0) + typicalHeight
  }
  return [...rows, { columns, heights: columns.map(() => 0) }]
}
