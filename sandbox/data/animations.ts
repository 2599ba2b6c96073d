/*
 * Short looping Lottie animations, made of dots: each is a function that says where a dot is at a moment of
 * the loop (0 to 1).
 */

interface Dot {
  readonly x: number
  readonly y: number
  /** Percent of its full size. */
  readonly size: number
  /**
   * When it is left out, `layer` takes 100, so only `ripple` sets it.
   */
  readonly opacity?: number
}

const SIZE = 400
/**
 * At 30 frames a second, one loop lasts four seconds.
 */
const FRAMES = 120
/**
 * Intervals, not points: `moving` writes one more keyframe to close the loop. 120 frames / 24
 * gives a whole step of 5 frames.
 */
const KEYFRAMES = 24
const TEAL = [0.08, 0.65, 0.62]
const ORANGE = [0.96, 0.52, 0.12]

/**
 * Turns a part of a full circle into radians: 0.25 gives π/2. It must stand above `animations`,
 * which already calls it while the module loads.
 */
const turn = (part: number) => part * 2 * Math.PI

export const animations: Readonly<Record<string, unknown>> = {
  helix: animation(22, (dot, time) => {
    // Dots come in pairs, one pair to each of 11 rows. The odd dot is half a turn ahead, so it
    // swings opposite to its partner.
    const angle = turn(time + Math.floor(dot / 2) / 11 + (dot % 2) / 2)
    return { x: 200 + 80 * Math.sin(angle), y: 50 + Math.floor(dot / 2) * 30, size: 75 + 30 * Math.cos(angle) }
  }),
  orbit: animation(12, (dot, time) => {
    // Even dots run backwards on the inner ring, odd dots forwards on the outer. Whole turns make
    // time 1 match time 0.
    const angle = turn((dot % 2 ? time : -time) + dot / 12)
    const radius = dot % 2 ? 140 : 80
    return { x: 200 + radius * Math.cos(angle), y: 200 + radius * Math.sin(angle), size: dot % 2 ? 80 : 110 }
  }),
  ripple: animation(4, (dot, time) => {
    // The remainder restarts a ripple at its full age. Dot 1 begins at 0.25 and wraps at time
    // 0.75, when it has almost faded out.
    const age = (time + dot / 4) % 1
    return { x: 200, y: 200, size: 100 + 1100 * age, opacity: 60 * (1 - age) }
  }),
}

function animation(dots: number, place: (dot: number, time: number) => Dot) {
  return {
    v: '5.7.0',
    fr: 30,
    ip: 0,
    op: FRAMES,
    w: SIZE,
    h: SIZE,
    ddd: 0,
    assets: [],
    layers: Array.from({ length: dots }, (_, dot) => layer(dot, (time) => place(dot, time))),
  }
}

function layer(index: number, at: (time: number) => Dot) {
  return {
    ddd: 0,
    ind: index + 1,
    ty: 4,
    nm: `dot ${index + 1}`,
    sr: 1,
    ks: {
      o: moving((time) => [at(time).opacity ?? 100]),
      r: fixed(0),
      p: moving((time) => [at(time).x, at(time).y, 0]),
      a: fixed([0, 0, 0]),
      s: moving((time) => [at(time).size, at(time).size, 100]),
    },
    ao: 0,
    shapes: [
      {
        ty: 'gr',
        it: [
          { ty: 'el', p: fixed([0, 0]), s: fixed([24, 24]) },
          { ty: 'fl', c: fixed([...(index % 2 ? ORANGE : TEAL), 1]), o: fixed(100), r: 1 },
          { ty: 'tr', p: fixed([0, 0]), a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100) },
        ],
      },
    ],
    ip: 0,
    op: FRAMES,
    st: 0,
    bm: 0,
  }
}

function fixed(k: number | number[]) {
  return { a: 0, k }
}

function moving(valuesAt: (time: number) => number[]) {
  // These handles make the easing linear. With eased steps, the dots would slow down at each
  // keyframe.
  const straight = { i: { x: [1], y: [1] }, o: { x: [0], y: [0] } }
  const k = Array.from({ length: KEYFRAMES + 1 }, (_, step) => ({
    t: (step * FRAMES) / KEYFRAMES,
    s: valuesAt(step / KEYFRAMES).map((value) => Math.round(value * 10) / 10),
    ...straight,
  }))
  return { a: 1, k }
}
