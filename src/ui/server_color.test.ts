import { colorOnWhite, serverColor } from './server_color'

test.each([
  ['0xFF0B6E69', '#0b6e69ff'],
  ['4278939241', '#0b6e69ff'],
  [-16_028_055, '#0b6e69ff'],
  ['0x00000001', '#00000100'],
  ['', 'black'],
  [null, 'black'],
  ['#0B6E69', 'black'],
  ['12.5', 'black'],
])('converts %s to %s', (value, color) => {
  expect(serverColor(value, 'black')).toBe(color)
})

test.each([
  [0xff0b6e69, '#0b6e69'],
  [0x33f6851f, '#fde7d2'],
  [0x00000000, '#ffffff'],
  [null, '#c2410c'],
])('blends %s with white to %s', (value, color) => {
  expect(colorOnWhite(value, '#C2410C')).toBe(color)
})
