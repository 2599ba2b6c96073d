import icons from 'feather-icons/dist/icons.json'
import { featherDrawing } from './feather_drawing'

test.each([
  [0xe900, icons.activity],
  [0xe90c, icons['arrow-down']],
  [59719, icons.copy],
  [0xe9f6, icons.truck],
  [0xea19, icons['zoom-out']],
  [0xea1a, undefined],
  [0, undefined],
])('finds the icon of code point %i', (codePoint, drawing) => {
  expect(featherDrawing(codePoint)).toBe(drawing)
})
