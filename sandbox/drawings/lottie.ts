/*
 * Creates looping Lottie animations from layers of simple shapes. The first layer is at the back. The point [0, 0] is
 * the center of the picture.
 */

const SIZE = 400
/**
 * At 30 frames per second, one loop lasts 6 seconds.
 */
const FRAMES = 180
/**
 * Steps per loop. 180 / 36 puts a keyframe on each fifth frame.
 */
const KEYFRAMES = 36

type Point = readonly [x: number, y: number]

/** To animate a value, pass a function. `time` runs from 0 to 1. */
export interface Layer {
  readonly shapes: readonly object[]
  /**
   * Offset from the center: [10, 0] becomes [210, 200] in the file. A function should return the
   * same value for 0 and 1, or the loop jumps.
   */
  readonly at?: Point | ((time: number) => Point)
  readonly percent?: number | ((time: number) => number)
  readonly degrees?: number | ((time: number) => number)
  readonly opacity?: (time: number) => number
  /**
   * The layer shows only inside these shapes. They stay at the center and don't follow the layer's
   * own movement.
   */
  readonly clipTo?: readonly object[]
}

/**
 * Lottie paints the first entry on top, so the layers are reversed. A matte (`td`) must come
 * directly before the layer it clips (`tt`), which is why the pairs are built after reversing.
 */
export function animation(layers: readonly Layer[]): object {
  const frontToBack = [...layers].reverse().flatMap((layer) => {
    if (!layer.clipTo) return [toLottieLayer(layer)]
    return [
      { ...toLottieLayer({ shapes: layer.clipTo }), td: 1 },
      { ...toLottieLayer(layer), tt: 1 },
    ]
  })
  return {
    v: '5.7.0',
    fr: 30,
    ip: 0,
    op: FRAMES,
    w: SIZE,
    h: SIZE,
    ddd: 0,
    assets: [],
    layers: frontToBack.map((layer, index) => ({ ...layer, ind: index + 1 })),
  }
}

export const fill = (color: string, opacity = 100) => ({ ty: 'fl', c: fixed(rgb(color)), o: fixed(opacity), r: 1 })

export const stroke = (color: string, width: number) => ({
  ty: 'st',
  c: fixed(rgb(color)),
  o: fixed(100),
  w: fixed(width),
  lc: 2,
  lj: 2,
})

/**
 * Lottie wants the full size, so radius 10 becomes [20, 20].
 */
export const circle = ([x, y]: Point, radius: number, paint: object) =>
  group([{ ty: 'el', p: fixed([x, y]), s: fixed([2 * radius, 2 * radius]) }, paint])

/** [x, y] is the center of the rectangle. */
export const box = ([x, y]: Point, [width, height]: Point, corner: number, paint: object) =>
  group([{ ty: 'rc', p: fixed([x, y]), s: fixed([width, height]), r: fixed(corner) }, paint])

/** Supports only the SVG commands M, L, C and Z. */
export const path = (drawing: string, paint: object) => group([{ ty: 'sh', ks: fixed(bezier(drawing)) }, paint])

/**
 * The transform has to be the last item of a Lottie group.
 */
export function group(shapes: readonly object[], at: Point = [0, 0], percent = 100): object {
  const transform = {
    ty: 'tr',
    p: fixed(at),
    a: fixed([0, 0]),
    s: fixed([percent, percent]),
    r: fixed(0),
    o: fixed(100),
  }
  // Paint applies to the shapes before it, so a list with its own paint keeps its order. A list of
  // groups is reversed, so that the last one given ends up in front.
  const isPainted = shapes.some((shape) => 'ty' in shape && (shape.ty === 'fl' || shape.ty === 'st'))
  return { ty: 'gr', it: [...(isPainted ? shapes : [...shapes].reverse()), transform] }
}

function toLottieLayer({ shapes, at = [0, 0], percent = 100, degrees = 0, opacity = () => 100 }: Layer) {
  const placeAt = typeof at === 'function' ? at : () => at
  const sizeAt = typeof percent === 'function' ? percent : () => percent
  const degreesAt = typeof degrees === 'function' ? degrees : () => degrees
  return {
    ddd: 0,
    ty: 4,
    sr: 1,
    ks: {
      p: animated((time) => [SIZE / 2 + placeAt(time)[0], SIZE / 2 + placeAt(time)[1], 0]),
      a: fixed([0, 0, 0]),
      s: animated((time) => [sizeAt(time), sizeAt(time), 100]),
      r: animated((time) => [degreesAt(time)]),
      o: animated((time) => [opacity(time)]),
    },
    ao: 0,
    shapes: [...shapes].reverse(),
    ip: 0,
    op: FRAMES,
    st: 0,
    bm: 0,
  }
}

function fixed(k: unknown) {
  return { a: 0, k }
}

/**
 * Samples the function 37 times, from 0 to 1 inclusive, and rounds to tenths. If nothing changes,
 * it writes one fixed value instead of keyframes, with a single number unwrapped: [0] becomes 0.
 */
function animated(valuesAt: (time: number) => number[]) {
  const values = Array.from({ length: KEYFRAMES + 1 }, (_, step) =>
    valuesAt(step / KEYFRAMES).map((value) => Math.round(value * 10) / 10),
  )
  const [first] = values
  if (values.every((value) => String(value) === String(first))) return fixed(first?.length === 1 ? first[0] : first)
  // These handles make the movement between two keyframes linear.
  const straight = { i: { x: [1], y: [1] }, o: { x: [0], y: [0] } }
  return { a: 1, k: values.map((s, step) => ({ t: (step * FRAMES) / KEYFRAMES, s, ...straight })) }
}

/**
 * Needs six hex digits: "#ff7a59" gives about [1, 0.478, 0.349, 1].
 */
function rgb(color: string): number[] {
  const parts = [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16) / 255)
  return [...parts, 1]
}

/**
 * Lottie stores handles relative to their point. "M0 0C10 0 20 10 20 20" gives `o[0]` = [10, 0]
 * and `i[1]` = [0, -10]. Coordinates are read as absolute.
 */
function bezier(drawing: string) {
  const v: Point[] = []
  const i: Point[] = []
  const o: Point[] = []
  const add = (point: Point, before: Point = point) => {
    v.push(point)
    i.push(minus(before, point))
    o.push([0, 0])
  }
  for (const [, command, numbers = ''] of drawing.matchAll(/([MLC])([^MLCZ]*)/g)) {
    const points = pairs(numbers.match(/-?[\d.]+/g)?.map(Number) ?? [])
    if (command !== 'C') {
      for (const point of points) add(point)
      continue
    }
    for (let at = 0; at < points.length; at += 3) {
      const [leaving, arriving, end] = points.slice(at, at + 3)
      const start = v.at(-1)
      if (!leaving || !arriving || !end || !start) throw new Error(`Invalid path: ${drawing}`)
      // `add` left a zero handle here, because a point's outgoing handle is known only when the
      // next curve is read.
      o[o.length - 1] = minus(leaving, start)
      add(end, arriving)
    }
  }
  // All points form one outline, and a Z anywhere closes it.
  return { c: drawing.includes('Z'), v, i, o }
}

const minus = (a: Point, b: Point): Point => [a[0] - b[0], a[1] - b[1]]

const pairs = (numbers: readonly number[]): Point[] =>
  numbers.flatMap((x, index) => (index % 2 === 0 ? [[x, numbers[index + 1] ?? 0] as const] : []))
