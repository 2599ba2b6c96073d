import { contrast, lettersOn } from './contrast'
import { getPackageTextColors } from './packages/package_looks'
import { colors } from './theme'

const letters = ['text', 'textSoft', 'primary', 'accent', 'danger', 'success'] as const
const grounds = ['background', 'field', 'primarySoft'] as const

test.each(letters.flatMap((letter) => grounds.map((ground) => [letter, ground] as const)))(
  'letters in %s can be read on %s',
  (letter, ground) => {
    expect(contrast(colors[letter], colors[ground])).toBeGreaterThanOrEqual(4.5)
  },
)

test.each(['primary', 'accent'] as const)('white letters can be read on %s', (ground) => {
  expect(contrast(colors.onPrimary, colors[ground])).toBeGreaterThanOrEqual(4.5)
})

test.each(['standard', 'silver', 'gold', null] as const)('the name of the package %s can be read', (carePackage) => {
  for (const color of getPackageTextColors(carePackage)) {
    expect(contrast(color, colors.background)).toBeGreaterThanOrEqual(4.5)
  }
})

test.each([
  ['#0a7870', '#ffffff', '#ffffff'],
  ['#f6851f', '#ffffff', colors.text],
  ['#c1c1c1', '#808082', colors.text],
  ['#0a7870', '#14211f', colors.onPrimary],
])('on %s, letters that are wanted in %s get %s', (ground, wanted, shown) => {
  expect(lettersOn([ground], wanted)).toBe(shown)
})
