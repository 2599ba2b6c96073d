/*
 * Draws a partner's banners and logo as SVG strings. They are all built once when the module
 * loads, and `drawPartner` only looks them up by name.
 */
import { lettering } from './lettering'

/**
 * Drawn from [0, 0], so the caller places and scales it with a surrounding group. The heart keeps
 * its color.
 */
const cup = (color: string) =>
  `<path d="M0 0h96v48a40 40 0 0 1-40 40H40A40 40 0 0 1 0 48z" fill="${color}"/><path d="M96 14h10a21 21 0 0 1 0 42H92" fill="none" stroke="${color}" stroke-width="11"/>
<path d="M48 66C22 48 28 26 39 26c5 0 9 6 9 10 0-4 4-10 9-10 11 0 17 22-9 40z" fill="#ff7a59"/>`

/**
 * Each entry is x, y and degrees.
 */
const beans = [
  [60, 60, 20],
  [640, 70, -30],
  [560, 300, 50],
  [130, 290, -60],
  [330, 40, 80],
]
  .map(
    ([x, y, turn]) =>
      `<g transform="translate(${x} ${y}) rotate(${turn})" opacity=".35"><ellipse rx="22" ry="15" fill="#b5713c"/><path d="M-20 0C-8-8 8 8 20 0" fill="none" stroke="#2a1b14" stroke-width="4"/></g>`,
  )
  .join('')

/**
 * Each claim line sits 36 units below the one before: 196, then 232. Lines don't wrap, so the
 * caller splits the text.
 */
const korvaBanner = (
  ...claim: readonly string[]
): string => `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="340" viewBox="0 0 720 340">
<radialGradient id="g" cx=".7" cy=".4"><stop stop-color="#4d3527"/><stop offset="1" stop-color="#170f0b"/></radialGradient>
<rect width="720" height="340" fill="url(#g)"/>${beans}
<ellipse cx="520" cy="262" rx="130" ry="18" fill="#fff" opacity=".12"/>
<g transform="translate(432 116) scale(1.6)">${cup('#f6ece4')}</g>
<path d="M480 92c-16-20 14-30 0-54M520 92c-16-20 14-30 0-54" fill="none" stroke="#f6ece4" stroke-width="8" stroke-linecap="round" opacity=".7"/>
${lettering('KORVA', { x: 56, y: 150, size: 58, fill: '#f6ece4', isBold: true, letterSpacing: 8 })}
${claim.map((line, index) => lettering(line, { x: 58, y: 196 + 36 * index, size: 27, fill: '#f6ece4' })).join('')}</svg>`

/**
 * Must stay below `cup`, `beans` and `korvaBanner`, which it uses while loading.
 */
const pictures: Readonly<Record<string, string>> = {
  'korva-banner': korvaBanner('Coffee that knows', 'your DNA'),
  'korva-banner-th': korvaBanner('กาแฟที่รู้จัก', 'DNA ของคุณ'),
  'korva-banner-zh': korvaBanner('懂你 DNA', '的咖啡'),
  'korva-logo': `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="120" viewBox="0 0 480 120">
<g transform="translate(40 20) scale(.9)">${cup('#2a1b14')}</g>
${lettering('KORVA', { x: 176, y: 70, size: 58, fill: '#2a1b14', isBold: true, letterSpacing: 9 })}
${lettering('CAFE', { x: 179, y: 104, size: 24, fill: '#2a1b14', letterSpacing: 15 })}</svg>`,
}

/**
 * Names without an entry give null.
 */
export const drawPartner = (name: string): string | null => pictures[name] ?? null
