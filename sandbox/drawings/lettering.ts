import { readFileSync } from 'node:fs'
import { create, type Font } from 'fontkit'
import { fontPaths } from '../pages/brand_font'

interface LetteringStyle {
  /** Left end of the line. If `isCentered` is true, the center of the line. */
  readonly x: number
  readonly y: number
  readonly size: number
  readonly fill: string
  readonly isBold?: boolean
  readonly isCentered?: boolean
  /** Only for Latin letters, because it would also move Thai vowels and tone marks. */
  readonly letterSpacing?: number
  /** Longer lines get a smaller font size. */
  readonly maxWidth?: number
}

const fonts = {
  bold: create(readFileSync(fontPaths['prompt-600'])) as Font,
  regular: create(readFileSync(fontPaths['prompt-400'])) as Font,
}

/** Draws letters as shapes, because SVG images can't load the app's font. */
export function lettering(text: string, style: LetteringStyle): string {
  const { x, y, fill, isBold = false, isCentered, letterSpacing = 0, maxWidth = Number.POSITIVE_INFINITY } = style
  // The app's font has no Chinese characters.
  if (/\p{Script=Han}/u.test(text)) {
    const size = Math.min(style.size, maxWidth / text.length)
    const anchor = isCentered ? 'middle' : 'start'
    return `<text x="${x}" y="${y}" fill="${fill}" text-anchor="${anchor}" font-family="sans-serif" font-weight="${isBold ? 700 : 400}" font-size="${size}">${text}</text>`
  }

  const font = isBold ? fonts.bold : fonts.regular
  const { glyphs, positions, advanceWidth } = font.layout(text)
  const spacing = (letterSpacing / style.size) * font.unitsPerEm
  const width = advanceWidth + spacing * (glyphs.length - 1)
  const scale = Math.min(style.size / font.unitsPerEm, maxWidth / width)
  let next = 0
  const path = glyphs.map((glyph, index) => {
    const { xAdvance = 0, xOffset = 0, yOffset = 0 } = positions[index] ?? {}
    const outline = glyph.path.translate(next + xOffset, yOffset).toSVG()
    next += xAdvance + spacing
    return outline
  })
  const left = isCentered ? x - (width * scale) / 2 : x
  return `<path transform="translate(${left} ${y}) scale(${scale} ${-scale})" fill="${fill}" d="${path.join('')}"/>`
}
