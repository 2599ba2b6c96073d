interface Point {
  readonly x: number
  readonly y: number
}

/** A glyph and its position in the line. */
export interface PlacedGlyph extends Point {
  readonly glyph: number
}

/**
 * A minimal TrueType reader for the app's fonts. It supports one character table, quadratic outlines, and anchors that
 * position marks on letters.
 */
export function readFont(file: Buffer) {
  const u16 = (at: number) => file.readUInt16BE(at)
  const i16 = (at: number) => file.readInt16BE(at)
  const numbers = (at: number, count: number) => Array.from({ length: count }, (_, index) => u16(at + 2 * index))
  const table = (name: string) => file.readUInt32BE(file.indexOf(name, 12, 'latin1') + 8)
  const characters = table('cmap') + file.readUInt32BE(table('cmap') + 8)
  const segments = u16(characters + 6) / 2

  function glyphOf(code: number): number {
    const end = characters + 14
    const segment = numbers(end, segments).findIndex((last) => code <= last)
    const start = end + 2 + 2 * (segments + segment)
    const [first, delta, offset] = [u16(start), u16(start + 2 * segments), u16(start + 4 * segments)]
    if (code < first) return 0
    if (offset === 0) return (code + delta) & 0xffff
    return u16(start + 4 * segments + offset + 2 * (code - first))
  }

  function widthOf(glyph: number): number {
    return u16(table('hmtx') + 4 * Math.min(glyph, u16(table('hhea') + 34) - 1))
  }

  function outlineOf(glyph: number, write: (point: Point) => string): string {
    const isLong = u16(table('head') + 50) === 1
    const [start = 0, end] = [glyph, glyph + 1].map((place) =>
      isLong ? file.readUInt32BE(table('loca') + 4 * place) : 2 * u16(table('loca') + 2 * place),
    )
    if (start === end) return ''
    const at = table('glyf') + start
    const contours = i16(at)
    return contours < 0 ? partsOf(at + 10, write) : simpleOutline(at + 10, contours, write)
  }

  /** Composite glyphs, such as letters with accents, consist of other glyphs. */
  function partsOf(at: number, write: (point: Point) => string): string {
    const [flags, glyph] = [u16(at), u16(at + 2)]
    const isWide = (flags & 1) !== 0
    const x = isWide ? i16(at + 4) : file.readInt8(at + 4)
    const y = isWide ? i16(at + 6) : file.readInt8(at + 5)
    const part = outlineOf(glyph, (point) => write({ x: point.x + x, y: point.y + y }))
    return part + ((flags & 32) !== 0 ? partsOf(at + (isWide ? 8 : 6), write) : '')
  }

  function simpleOutline(at: number, contours: number, write: (point: Point) => string): string {
    const ends = numbers(at, contours)
    const count = (ends.at(-1) ?? -1) + 1
    let next = at + 2 * contours
    next += 2 + u16(next) // skip the hinting instructions
    const flags: number[] = []
    while (flags.length < count) {
      const flag = file[next++] ?? 0
      const times = flag & 8 ? (file[next++] ?? 0) : 0
      flags.push(...Array(times + 1).fill(flag))
    }
    const coordinates = (short: number, same: number) => {
      let value = 0
      return flags.map((flag) => {
        if (flag & short) value += (file[next++] ?? 0) * (flag & same ? 1 : -1)
        else if (!(flag & same)) {
          value += i16(next)
          next += 2
        }
        return value
      })
    }
    const xs = coordinates(2, 16)
    const ys = coordinates(4, 32)
    const points = flags.map((flag, index) => ({ x: xs[index] ?? 0, y: ys[index] ?? 0, isOn: (flag & 1) !== 0 }))
    return ends.map((end, index) => contour(points.slice((ends[index - 1] ?? -1) + 1, end + 1), write)).join('')
  }

  /** Positions a mark, such as an accent, on another glyph. Returns null if the font does not combine the two. */
  function attach(mark: number, on: PlacedGlyph): PlacedGlyph | null {
    const lookups = table('GPOS') + u16(table('GPOS') + 8)
    for (const lookup of numbers(lookups + 2, u16(lookups))) {
      const at = lookups + lookup
      if (u16(at) !== 4 && u16(at) !== 6) continue
      for (const offset of numbers(at + 6, u16(at + 4))) {
        const rule = at + offset
        const [markPlace, place] = [coverage(rule + u16(rule + 2), mark), coverage(rule + u16(rule + 4), on.glyph)]
        if (markPlace < 0 || place < 0) continue
        const [classes, marks, others] = [u16(rule + 6), rule + u16(rule + 8), rule + u16(rule + 10)]
        const record = marks + 2 + 4 * markPlace
        const anchor = u16(others + 2 + 2 * (place * classes + u16(record)))
        if (anchor === 0) continue
        const [from, to] = [marks + u16(record + 2), others + anchor]
        return { glyph: mark, x: on.x + i16(to + 2) - i16(from + 2), y: on.y + i16(to + 4) - i16(from + 4) }
      }
    }
    return null
  }

  function coverage(at: number, glyph: number): number {
    if (u16(at) === 1) return numbers(at + 4, u16(at + 2)).indexOf(glyph)
    for (let range = at + 4; range < at + 4 + 6 * u16(at + 2); range += 6) {
      if (glyph >= u16(range) && glyph <= u16(range + 2)) return u16(range + 4) + glyph - u16(range)
    }
    return -1
  }

  return { unitsPerEm: u16(table('head') + 18), glyphOf, widthOf, outlineOf, attach }
}

/** TrueType omits points halfway between two control points. This function adds them. */
function contour(points: readonly (Point & { readonly isOn: boolean })[], write: (point: Point) => string): string {
  const all = points.flatMap((point, index) => {
    const before = points.at(index - 1) ?? point
    const between = { x: (point.x + before.x) / 2, y: (point.y + before.y) / 2, isOn: true }
    return point.isOn || before.isOn ? [point] : [between, point]
  })
  const first = all.findIndex(({ isOn }) => isOn)
  const [start, ...rest] = [...all.slice(first), ...all.slice(0, first + 1)]
  if (!start) return ''
  const lines = rest.map((point, index) => {
    if (!point.isOn) return `Q${write(point)}`
    return rest[index - 1]?.isOn === false ? ` ${write(point)}` : `L${write(point)}`
  })
  return `M${write(start)}${lines.join('')}Z`
}
