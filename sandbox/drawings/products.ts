/*
 * Turns the name of a product into a square SVG. The name is split into a key and an optional
 * view; the key selects a shape with its colours and text, and the view selects the scene around
 * it. The shape is drawn first, together with its shadow, and the scene then moves and scales that
 * picture as a whole.
 */
import { shapes } from './product_shapes'

/**
 * The first element must be a key of `shapes`, so a misspelt shape fails to compile. The text is
 * empty for shapes that ignore it.
 */
type Look = readonly [shape: keyof typeof shapes, color: string, background: string, text: string]

const looks: Readonly<Record<string, Look>> = {
  premium: ['kit', '#c2932f', '#fff3d6', 'PREMIUM'],
  standard: ['kit', '#0f978d', '#dcf4f1', 'STANDARD'],
  'family-set': ['kits', '#0f978d', '#ffe9d9', 'FAMILY'],
  'gut-test': ['box', '#7a9a2f', '#eef5d9', 'GUT\nTEST'],
  'skin-dna-test': ['kit', '#d9698a', '#fde6ec', 'SKIN'],
  'baby-dna-test': ['kit', '#6fa8dc', '#e6f1fb', 'BABY'],
  'dog-dna-test': ['box', '#b5713c', '#f8e9db', 'DOG\nDNA'],
  'vitamin-d3': ['jar', '#e9a21b', '#fff3d6', 'D3'],
  'omega-3': ['jar', '#2f7fb5', '#dfeffa', 'OMEGA\n3'],
  'magnesium-night': ['jar', '#5b6fd6', '#e5e8fb', 'GOOD\nNIGHT'],
  'probiotic-10': ['box', '#3c9d5d', '#e0f4e6', '10\nFRIENDS'],
  'iron-gentle': ['jar', '#b3434b', '#fae3e4', 'IRON'],
  'personal-sachets': ['box', '#0a7870', '#dcf4f1', 'FOR\nYOU'],
  'eye-lutein': ['jar', '#7b4fa6', '#eee4f8', 'LUTEIN'],
  'daily-sunscreen': ['tube', '#f28a3c', '#ffeede', 'SPF\n50+'],
  'vitamin-c-serum': ['dropper', '#d98b2b', '#fff1d9', 'VITAMIN\nC'],
  'calm-cream': ['cream', '#6f9e86', '#e5f1ea', 'CALM'],
  'scalp-tonic': ['spray', '#8a6d4f', '#f1e9e0', 'SCALP\nTONIC'],
  'sleep-mask': ['tube', '#6474b8', '#e5e8f7', 'SLEEP\nMASK'],
  'morning-granola': ['pouch', '#c07a2c', '#faecd9', 'OATS\nDATES'],
  'plant-protein': ['pouch', '#6b4a3a', '#efe5df', 'PEA\nCACAO'],
  'night-tea': ['box', '#4a63c4', '#e2e8fb', 'NIGHT\nTEA'],
  'slow-coffee': ['pouch', '#3d2c24', '#ece3dc', 'SLOW'],
  'snack-box': ['box', '#e0663f', '#fde5dc', '12\nSNACKS'],
  'body-scale': ['scale', '#3b4a54', '#e6eaed', '62.4'],
  'yoga-mat': ['roll', '#c99f6b', '#f7eddf', 'CORK'],
  'resistance-bands': ['bands', '#0f978d', '#dcf4f1', ''],
  'steel-bottle': ['bottle', '#5d7f8f', '#e4edf1', 'VELMOR'],
  'sleep-ring': ['ring', '#4b4f58', '#e7e7ee', ''],
  'gift-card': ['card', '#ff7a59', '#ffe6de', '1,000 THB'],
}

/** Draws a product, such as "yoga-mat". "yoga-mat-in-use" shows it in a room, and "yoga-mat-detail" is a close-up. */
export function drawProduct(name: string): string | null {
  // The first group is lazy so that a known suffix goes to the second: "yoga-mat-in-use" gives
  // "yoga-mat" and "-in-use". Without a suffix the second group is undefined and the view becomes
  // ''.
  const [, key = name, view = ''] = /^(.*?)(-in-use|-detail)?$/.exec(name) ?? []
  // The full key is tried first because some keys end in a number themselves, such as "omega-3".
  // Only then is a trailing number dropped, so "yoga-mat-2" shares the look of "yoga-mat".
  const look = looks[key] ?? looks[key.replace(/-\d+$/, '')]
  if (!look) return null
  const [shape, color, background, text] = look
  // The shadow is centred at y = 211, just below the products' base line, and comes first so that
  // the product covers it.
  const picture = `<ellipse cx="120" cy="211" rx="82" ry="8" fill="#14211f" opacity=".14"/>${shapes[shape](color, text)}`
  // The cast holds because the pattern lets through only the two suffixes, and '' stands for
  // neither.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600" viewBox="0 0 240 240">
  <rect width="240" height="240" fill="${background}"/>${scenes[view as keyof typeof scenes](picture, color)}
</svg>`
}

/**
 * The plain scene scales by .9 and moves by 12, an equal margin on each side, since 240 × .9 =
 * 216. In use, the base line lands at 74 + 210 × .62 = 204.2, below the floor's edge at 176. The
 * close-up enlarges by 1.7 and lets the view box cut off the rest.
 */
const scenes = {
  '': (picture: string) =>
    `<circle cx="120" cy="112" r="98" fill="#fff" opacity=".45"/><g transform="translate(12 12) scale(.9)">${picture}</g>`,
  '-in-use': (
    picture: string,
    color: string,
  ) => `<rect x="22" y="18" width="92" height="112" rx="6" fill="#fff" opacity=".75"/><path d="M68 18v112M22 74h92" stroke="${color}" stroke-width="3" opacity=".25"/>
<rect y="176" width="240" height="64" fill="${color}" opacity=".28"/><path d="M188 178c-4-40-30-46-34-70 22 2 34 20 36 40 2-26 12-46 34-50 0 28-22 44-28 80z" fill="#3c9d5d"/>
<path d="M168 176h48l-6 36h-36z" fill="#fff"/><g transform="translate(24 74) scale(.62)">${picture}</g>`,
  '-detail': (picture: string) => `<g transform="translate(-84 -96) scale(1.7)">${picture}</g>`,
}
