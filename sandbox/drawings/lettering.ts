import { readFileSync } from 'node:fs'
import { fontPaths } from '../pages/brand_font'
import { type PlacedGlyph, readFont } from './font_reader'

interface LetteringStyle {
  /** Left end of the line. If `isCentered` is true, the center of the line. */
  readonly x: number
  readonly y: number
  readonly size: number
  readonly fill: string
  readonly isBold?: boolean
  readonly isCentered?: boolean
  readonly letterSpacing?: number
  /** Longer lines get a smaller font size. */
  readonly maxWidth?: number
}

/** Draws letters as shapes, because SVG images can't load the app's font. */
export function lettering(text: string, style: LetteringStyle): string {
  const { x, y, fill, isBold = false, isCentered, letterSpacing = 0, maxWidth = Number.POSITIVE_INFINITY } = style
  const isChinese = /\p{Script=Han}/u.test(text)
  const { width, path } = isChinese
    ? { width: text.length, path: '' }
    : lineOf(text, isBold, letterSpacing / style.size)
  const size = round(Math.min(style.size, maxWidth / width))
  if (isChinese) {
    const anchor = isCentered ? 'middle' : 'start'
    return `<text x="${x}" y="${y}" fill="${fill}" text-anchor="${anchor}" font-family="sans-serif" font-weight="${isBold ? 700 : 400}" font-size="${size}">${text}</text>`
  }
  const left = round(isCentered ? x - (width * size) / 2 : x)
  return `<path transform="translate(${left} ${y}) scale(${size})" fill="${fill}" d="${path}"/>`
}

const round = (value: number): number => Number(value.toFixed(3))

const fonts = {
  bold: readFont(readFileSync(fontPaths['prompt-600'])),
  regular: readFont(readFileSync(fontPaths['prompt-400'])),
}

/** The width and the path are for font size 1. */
function lineOf(text: string, isBold: boolean, spacing: number): { readonly width: number; readonly path: string } {
  const { unitsPerEm, glyphOf, widthOf, outlineOf, attach } = fonts[isBold ? 'bold' : 'regular']
  let path = ''
  let width = 0
  let lastLetterWithMarks: readonly PlacedGlyph[] = []
  // The Thai vowel "ำ" has two parts. The tone mark belongs between them.
  for (const letter of text.replace(/([\u0e48-\u0e4b]?)\u0e33/g, '\u0e4d$1\u0e32')) {
    const glyph = glyphOf(letter.codePointAt(0) ?? 0)
    const mark = lastLetterWithMarks.flatMap((other) => attach(glyph, other) ?? [])[0]
    const placed = mark ?? { glyph, x: width, y: 0 }
    path += outlineOf(
      glyph,
      ({ x, y }) => `${round((x + placed.x) / unitsPerEm)} ${round(-(y + placed.y) / unitsPerEm)}`,
    )
    lastLetterWithMarks = mark ? [mark, ...lastLetterWithMarks] : [placed]
    if (!mark) width += widthOf(glyph) + spacing * unitsPerEm
  }
  return { width: width / unitsPerEm - spacing, path }
}
