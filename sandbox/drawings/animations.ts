/*
 * Builds the looping illustrations of the app as layers of vector shapes, once, when the module
 * loads. Each layer has fixed values or functions of `time`, which runs from 0 to 1 over one loop.
 * A motion has to end where it began, or the loop jumps; the swaying parts get this from `wave`,
 * the others from their own arithmetic. Small icons are drawn around the origin, so that a card
 * can place them anywhere.
 */
import { animation, box, circle, fill, group, type Layer, path, stroke } from './lottie'

const teal = '#0B8A82'
const paleTeal = '#A9DAD4'
const mist = '#E3F3F0'
const coral = '#FF7A59'
const paleCoral = '#FFD2C5'
const sand = '#FDF1EC'
const white = '#FFFFFF'
const ink = '#14211F'

/**
 * Completes one sine cycle per turn: 0 gives 0, 0.25 gives 1 and 0.75 gives -1. Adding a phase to
 * `time` shifts the start but keeps both ends of the loop equal.
 */
const wave = (turns: number) => Math.sin(turns * 2 * Math.PI)

/**
 * This icon and the ones below have to stay above `animations`, which reads them while the module
 * loads. Functions declared further down, such as `helix`, can be called early; constants can't.
 */
const leaf = group([
  path('M0 15C-13 7 -13 -7 0 -16C13 -7 13 7 0 15Z', fill(teal)),
  path('M0 10L0 -6', stroke(white, 2.5)),
])
const moon = path(
  'M5 -14C-6 -14 -14 -7 -14 2C-14 10 -7 15 1 15C8 15 13 11 14 6C5 8 -3 2 -2 -5C-1 -9 2 -12 5 -14Z',
  fill('#5B6FD6'),
)
const drop = path('M0 -16C7 -7 11 -1 11 5C11 11 6 15 0 15C-6 15 -11 11 -11 5C-11 -1 -7 -7 0 -16Z', fill('#39A7E0'))
const heart = path('M0 13C-18 2 -14 -12 -6 -12C-3 -12 0 -9 0 -7C0 -9 3 -12 6 -12C14 -12 18 2 0 13Z', fill(coral))
const weights = group([
  box([0, 0], [26, 4], 2, fill(ink)),
  box([-11, 0], [6, 20], 3, fill(coral)),
  box([11, 0], [6, 20], 3, fill(coral)),
  box([-16, 0], [4, 12], 2, fill(ink)),
  box([16, 0], [4, 12], 2, fill(ink)),
])
const apple = group([
  circle([-5, 3], 10, fill('#E5483B')),
  circle([5, 3], 10, fill('#E5483B')),
  path('M0 -6L2 -13', stroke(ink, 2.5)),
  path('M3 -11C7 -18 13 -16 14 -15C12 -10 7 -9 3 -11Z', fill(teal)),
])

/**
 * The first box, 5 units lower and in faint ink, acts as the shadow of the white one. Different
 * phases keep neighboring cards from bobbing in step.
 */
function card(icon: object, [x, y]: readonly [number, number], phase: number): Layer {
  return {
    shapes: [
      box([0, 5], [66, 66], 20, fill(ink, 7)),
      box([0, 0], [66, 66], 20, fill(white)),
      group([icon], [0, 0], 125),
    ],
    // Moves up to 7 units either way around `y`, so leave that much room near the edges.
    at: (time) => [x, y + 7 * wave(time + phase)],
  }
}

function background(color: string): Layer {
  return { shapes: [circle([0, 0], 158, fill(color))], percent: (time) => 100 + 1.5 * wave(time) }
}

export const animations: Readonly<Record<string, object>> = {
  helix: animation([
    background(mist),
    {
      shapes: helix(),
      degrees: 18,
      // Moves by one full turn of the helix, so that the animation repeats smoothly.
      at: (time) => [91 * time - 45, -280 * time + 140],
      clipTo: [circle([0, 0], 158, fill(white))],
    },
    card(leaf, [-120, -92], 0),
    card(moon, [128, -58], 0.35),
    card(weights, [-118, 98], 0.65),
  ]),
  habits: animation([
    background(sand),
    { shapes: [circle([0, 0], 112, stroke(white, 16))] },
    ...Array.from({ length: 5 }, (_, index): Layer => {
      // Subtracting a quarter turn puts the first mark at the top, at (0, -112). The others follow
      // clockwise in steps of 72 degrees.
      const angle = (index / 5) * 2 * Math.PI - Math.PI / 2
      // Marks appear one after another. The mark with index 1 starts at 0.2 / 1.4 = 0.14 and is
      // full at 0.325 / 1.4 = 0.23; the last one is full at about 0.66.
      const progressAt = (time: number) => Math.min(1, Math.max(0, (time * 1.4 - index / 5) * 8))
      return {
        shapes: [circle([0, 0], 15, fill(teal)), path('M-6 0L-2 5L7 -5', stroke(white, 3.5))],
        at: [112 * Math.cos(angle), 112 * Math.sin(angle)],
        // The last factor shrinks the marks together from time 11/12 on. They reach 0 at time 1,
        // which matches time 0.
        percent: (time) => 100 * progressAt(time) * Math.min(1, (1 - time) * 12),
      }
    }),
    {
      shapes: [
        path('M0 62C-2 30 -2 10 0 -22', stroke(teal, 8)),
        path('M0 10C-44 10 -56 -16 -58 -36C-26 -38 -2 -22 0 10Z', fill(teal)),
        path('M0 -14C2 -48 24 -62 52 -62C52 -34 34 -12 0 -14Z', fill(coral)),
        path('M-52 62C-30 48 30 48 52 62Z', fill('#8A5A44')),
      ],
      degrees: (time) => 2.5 * wave(time),
    },
    card(apple, [-138, -66], 0.1),
    card(drop, [138, -72], 0.4),
    card(moon, [0, 150], 0.7),
  ]),
  family: animation([
    background(mist),
    person([-104, 22], 104, { skin: '#F2C3A2', hair: '#8C8C93', clothes: coral, phase: 0.25, isLong: true }),
    person([104, 22], 104, { skin: '#E0A67E', hair: '#2B2320', clothes: '#5B6FD6', phase: 0.5, isLong: false }),
    person([0, -18], 142, { skin: '#F2C3A2', hair: '#3B2A25', clothes: teal, phase: 0, isLong: true }),
    person([0, 98], 92, { skin: '#F2C3A2', hair: '#2B2320', clothes: '#F5B13D', phase: 0.75, isLong: false }),
    card(heart, [-118, -106], 0.2),
    card(leaf, [120, -104], 0.6),
  ]),
}

/**
 * Draws six half turns of 147 units, from -441 to 441. A full turn is 294 units, and tilted by 18
 * degrees that is 294 × sin 18° = 91 across and 294 × cos 18° = 280 up, the distances in the
 * layer's `at`. Change the height, the tilt and the movement together.
 */
function helix(): object[] {
  const [radius, height] = [46, 147]
  const crossing = (from: number, top: number) =>
    `M${from} ${top}C${from} ${top + height * 0.364} ${-from} ${top + height * 0.636} ${-from} ${top + height}`
  return [-3, -2, -1, 0, 1, 2].flatMap((halfTurn) => {
    const top = halfTurn * height
    // The strands swap sides at each half turn, so the colors swap too: the teal strand in front
    // continues as pale teal behind.
    const [front, back] = halfTurn % 2 === 0 ? [teal, paleCoral] : [coral, paleTeal]
    // Leaves out the middle, 0.5, where the strands cross and a bar would have no length. The
    // cosine puts the ends of each bar close to the curves.
    const bars = [0.12, 0.25, 0.38, 0.62, 0.75, 0.88].map((part) => {
      const x = radius * Math.cos(Math.PI * part)
      return path(`M${-x} ${top + height * part}L${x} ${top + height * part}`, stroke('#BFE3DE', 6))
    })
    return [...bars, path(crossing(radius, top), stroke(back, 13)), path(crossing(-radius, top), stroke(front, 13))]
  })
}

interface Looks {
  readonly skin: string
  readonly hair: string
  readonly clothes: string
  readonly isLong: boolean
  /**
   * Fraction of a loop by which this person's movement is shifted.
   */
  readonly phase: number
}

/**
 * `size` is a percentage of the drawing below, so 142 enlarges the person, the round frame
 * included. Long hair is a box listed before the clothes and face, so that it stays behind them.
 */
function person([x, y]: readonly [number, number], size: number, looks: Looks): Layer {
  const { skin, hair, clothes, isLong, phase } = looks
  return {
    shapes: [
      circle([0, 3], 52, fill(ink, 8)),
      circle([0, 0], 52, fill(white)),
      circle([0, 0], 46, fill(sand)),
      ...(isLong ? [box([0, -2], [44, 50], 20, fill(hair))] : []),
      path('M-32 33C-30 14 -14 12 0 12C14 12 30 14 32 33C22 43 10 46 0 46C-10 46 -22 43 -32 33Z', fill(clothes)),
      box([0, 9], [12, 16], 6, fill(skin)),
      circle([0, -9], 17, fill(skin)),
      path('M-18 -9C-20 -30 20 -30 18 -9C10 -12 4 -17 0 -19C-4 -14 -12 -11 -18 -9Z', fill(hair)),
      path('M-6 -2C-3 2 3 2 6 -2', stroke(ink, 2)),
    ],
    at: (time) => [x, y + 5 * wave(time + phase)],
    percent: size,
  }
}
