/**
 * Reads glyph numbers, widths, outlines and accent positions straight from the bytes of a TrueType
 * font. A caller turns a character code into a glyph, asks for its width and outline, and can
 * attach marks to a glyph that is already placed. Nothing is parsed ahead except the location of
 * the character map; the other tables are found again on each call. Coordinates stay in font
 * units, and the caller's `toSvg` converts each point to text.
 */
interface Point {
  readonly x: number
  readonly y: number
}

export interface PlacedGlyph extends Point {
  readonly glyph: number
}

/** Reads TrueType fonts. Supports only the features that the app's fonts need. */
export function readFont(file: Buffer) {
  const u16 = (at: number) => file.readUInt16BE(at)
  const i16 = (at: number) => file.readInt16BE(at)
  const numbers = (at: number, count: number) => Array.from({ length: count }, (_, index) => u16(at + 2 * index))
  // The table directory starts at byte 12, and the offset is 8 bytes after the start of the tag.
  // The font has to contain the table.
  const table = (name: string) => file.readUInt32BE(file.indexOf(name, 12, 'latin1') + 8)
  // Uses the first character map listed, which has to be in format 4, the one with segments.
  const characters = table('cmap') + file.readUInt32BE(table('cmap') + 8)
  const segments = u16(characters + 6) / 2

  function glyphOf(code: number): number {
    const end = characters + 14
    // Segments are sorted by their last code, so the first that ends at or after `code` is the
    // only candidate. A code before its start has no glyph and gives 0.
    const segment = numbers(end, segments).findIndex((last) => code <= last)
    const start = end + 2 + 2 * (segments + segment)
    const [first, delta, offset] = [u16(start), u16(start + 2 * segments), u16(start + 4 * segments)]
    if (code < first) return 0
    // The sum wraps at 16 bits, which lets `delta` act as a negative number: 65 + 65500 becomes
    // 29.
    if (offset === 0) return (code + delta) & 0xffff
    return u16(start + 4 * segments + offset + 2 * (code - first))
  }

  function widthOf(glyph: number): number {
    // Glyphs past the last width record share its width. With 200 records, glyph 250 uses record
    // 199.
    return u16(table('hmtx') + 4 * Math.min(glyph, u16(table('hhea') + 34) - 1))
  }

  function outlineOf(glyph: number, toSvg: (point: Point) => string): string {
    const isLong = u16(table('head') + 50) === 1
    // Short offsets are stored halved. Equal neighboring offsets mean a glyph without an outline,
    // such as a space.
    const [start = 0, end] = [glyph, glyph + 1].map((index) =>
      isLong ? file.readUInt32BE(table('loca') + 4 * index) : 2 * u16(table('loca') + 2 * index),
    )
    if (start === end) return ''
    const at = table('glyf') + start
    const contours = i16(at)
    return contours < 0 ? partsOf(at + 10, toSvg) : simpleOutline(at + 10, contours, toSvg)
  }

  /** Returns the outline of a glyph that consists of other glyphs, such as a letter and an accent. */
  function partsOf(at: number, toSvg: (point: Point) => string): string {
    const [flags, glyph] = [u16(at), u16(at + 2)]
    const isWide = (flags & 1) !== 0
    const x = isWide ? i16(at + 4) : file.readInt8(at + 4)
    const y = isWide ? i16(at + 6) : file.readInt8(at + 5)
    const part = outlineOf(glyph, (point) => toSvg({ x: point.x + x, y: point.y + y }))
    // Bit 32 announces another part, which starts 8 or 6 bytes later, depending on the size of the
    // shifts.
    return part + ((flags & 32) !== 0 ? partsOf(at + (isWide ? 8 : 6), toSvg) : '')
  }

  function simpleOutline(at: number, contours: number, toSvg: (point: Point) => string): string {
    const ends = numbers(at, contours)
    const count = (ends.at(-1) ?? -1) + 1
    // Shared cursor through the instructions, flags, x values and y values. They have no index, so
    // they must be read in exactly this order.
    let next = at + 2 * contours
    next += 2 + u16(next) // skip the hinting instructions
    const flags: number[] = []
    while (flags.length < count) {
      const flag = file[next++] ?? 0
      // Bit 8 means that the next byte counts further copies: 3 yields four equal flags.
      const times = flag & 8 ? (file[next++] ?? 0) : 0
      flags.push(...Array(times + 1).fill(flag))
    }
    const coordinates = (short: number, same: number) => {
      let value = 0
      return flags.map((flag) => {
        // A short step is one byte, and `same` gives its sign. Without `short`, `same` means no
        // change. Steps add up to absolute values.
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
    // `ends` holds the last point of each contour: [3, 7] gives points 0 to 3 and 4 to 7.
    return ends.map((end, index) => contour(points.slice((ends[index - 1] ?? -1) + 1, end + 1), toSvg)).join('')
  }

  /** Places a mark, such as an accent, on the glyph `base`. Returns null if the font can't combine them. */
  function attach(mark: number, base: PlacedGlyph): PlacedGlyph | null {
    const lookups = table('GPOS') + u16(table('GPOS') + 8)
    for (const lookup of numbers(lookups + 2, u16(lookups))) {
      const at = lookups + lookup
      // Only types 4 (mark on base) and 6 (mark on mark) apply.
      if (u16(at) !== 4 && u16(at) !== 6) continue
      for (const offset of numbers(at + 6, u16(at + 4))) {
        const rule = at + offset
        const [markIndex, baseIndex] = [
          coverage(rule + u16(rule + 2), mark),
          coverage(rule + u16(rule + 4), base.glyph),
        ]
        if (markIndex < 0 || baseIndex < 0) continue
        const [classes, marks, bases] = [u16(rule + 6), rule + u16(rule + 8), rule + u16(rule + 10)]
        const record = marks + 2 + 4 * markIndex
        const anchor = u16(bases + 2 + 2 * (baseIndex * classes + u16(record)))
        if (anchor === 0) continue
        const [from, to] = [marks + u16(record + 2), bases + anchor]
        // Makes the two anchors coincide: with the base at 0, its anchor at 300 and the mark's at
        // 120, the mark goes to 180. The result can serve as the base of the next mark.
        return { glyph: mark, x: base.x + i16(to + 2) - i16(from + 2), y: base.y + i16(to + 4) - i16(from + 4) }
      }
    }
    return null
  }

  function coverage(at: number, glyph: number): number {
    if (u16(at) === 1) return numbers(at + 4, u16(at + 2)).indexOf(glyph)
    for (let range = at + 4; range < at + 4 + 6 * u16(at + 2); range += 6) {
      // A range of 40 to 49 starting at index 5 gives glyph 43 the index 8.
      if (glyph >= u16(range) && glyph <= u16(range + 2)) return u16(range + 4) + glyph - u16(range)
    }
    return -1
  }

  return { unitsPerEm: u16(table('head') + 18), glyphOf, widthOf, outlineOf, attach }
}

/** Converts an outline to an SVG path. Adds points that TrueType fonts omit. */
function contour(points: readonly (Point & { readonly isOn: boolean })[], toSvg: (point: Point) => string): string {
  const outline = points.flatMap((point, index) => {
    const before = points.at(index - 1) ?? point
    const between = { x: (point.x + before.x) / 2, y: (point.y + before.y) / 2, isOn: true }
    // Two control points in a row imply a curve point halfway between them. Index 0 is compared
    // with the last point, because the contour is closed.
    return point.isOn || before.isOn ? [point] : [between, point]
  })
  const first = outline.findIndex(({ isOn }) => isOn)
  // Starts at a point on the curve and repeats it at the end, so that a final curve has its end
  // point.
  const [start, ...rest] = [...outline.slice(first), ...outline.slice(0, first + 1)]
  if (!start) return ''
  const lines = rest.map((point, index) => {
    if (!point.isOn) return `Q${toSvg(point)}`
    return rest[index - 1]?.isOn === false ? ` ${toSvg(point)}` : `L${toSvg(point)}`
  })
  return `M${toSvg(start)}${lines.join('')}Z`
}
