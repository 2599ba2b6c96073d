import { contrast, darkenUntilReadable, readableTextColor } from './contrast'
import { getPackageTextColors } from './packages/package_styles'
import { colors } from './theme'

const textColors = ['text', 'textSoft', 'primary', 'accent', 'danger', 'success'] as const
const backgrounds = ['background', 'field', 'primarySoft'] as const

test.each(textColors.flatMap((text) => backgrounds.map((background) => [text, background] as const)))(
  'text in the color %s is readable on %s',
  (text, background) => {
    expect(contrast(colors[text], colors[background])).toBeGreaterThanOrEqual(4.5)
  },
)

test('labels of disabled buttons are readable', () => {
  expect(contrast(colors.textSoft, colors.border)).toBeGreaterThanOrEqual(4.5)
})

test.each(['primary', 'accent'] as const)('white text is readable on %s', (background) => {
  expect(contrast(colors.onPrimary, colors[background])).toBeGreaterThanOrEqual(4.5)
})

test.each(['standard', 'silver', 'gold', null] as const)('the name of the %s package is readable', (carePackage) => {
  for (const color of getPackageTextColors(carePackage)) {
    expect(contrast(color, colors.background)).toBeGreaterThanOrEqual(4.5)
  }
})

test.each([
  ['#0a7870', '#ffffff', '#ffffff'],
  ['#f6851f', '#ffffff', colors.text],
  ['#c1c1c1', '#808082', colors.text],
  ['#0a7870', '#14211f', colors.onPrimary],
])('on the background %s, the preferred text color %s becomes %s', (background, preferredColor, result) => {
  expect(readableTextColor([background], preferredColor)).toBe(result)
})

test('a text on a background that is too dark becomes black', () => {
  expect(darkenUntilReadable('#333333', '#808082')).toBe('#000000')
})
