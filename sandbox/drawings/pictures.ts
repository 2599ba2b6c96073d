/*
 * Draws placeholders, campaign banners and flags as SVG strings, using only the arguments and the
 * constant tables here. Text goes through `lettering`, while flags are made of stacked bands with
 * an optional emblem on top.
 */
import { lettering } from './lettering'

export function drawPlaceholder(path: string): string {
  // "images/icons/heart-rate.png" becomes "heart rate".
  const name = path.replace(/^.*\/|\.\w+$/g, '').replace(/-/g, ' ')
  // A simple hash, so a path keeps its color. The path "a" gives (7 * 31 + 97) % 360 = 314.
  const hue = [...path].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 360, 7)
  // Tests the whole path, so a folder name is enough. Icons are round and show one letter.
  const isIcon = /icons|reports/.test(path)
  const [width, height] = isIcon ? [96, 96] : [640, 360]
  const label = isIcon ? name.slice(0, 1).toUpperCase() : name.slice(0, 1).toUpperCase() + name.slice(1)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
  <linearGradient id="g" x2="1" y2="1">
    <stop stop-color="hsl(${hue} 50% 58%)"/><stop offset="1" stop-color="hsl(${(hue + 40) % 360} 45% 40%)"/>
  </linearGradient>
  <rect width="100%" height="100%" rx="${isIcon ? 48 : 0}" fill="url(#g)"/>
  ${lettering(label, { x: width / 2, y: height / 2 + 15, size: 42, fill: '#fff', isBold: true, isCentered: true, maxWidth: width - 32 })}
</svg>`
}

export function drawCampaignBanner(title: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="180" viewBox="0 0 720 180">
  <linearGradient id="g" x2="1" y2="1"><stop stop-color="#ffe3d9"/><stop offset="1" stop-color="#ffc9b6"/></linearGradient>
  <rect width="720" height="180" fill="url(#g)"/>
  <circle cx="660" cy="20" r="110" fill="#ff7a59" opacity=".25"/><circle cx="600" cy="170" r="70" fill="#fff" opacity=".45"/>
  <path d="M570 82h100v72h-100zM562 62h116v24H562zM620 62c-40-8-40-42-18-40 12 2 18 20 18 40 0-20 6-38 18-40 22-2 22 32-18 40z" fill="#0b6e69"/>
  <path d="M612 62h16v92h-16z" fill="#ff7a59"/>
  ${lettering(title, { x: 40, y: 104, size: 34, fill: '#14211f', isBold: true, maxWidth: 500 })}
</svg>`
}

/**
 * Bands from top to bottom. The heights of a flag must add up to 6, the height of the view box.
 */
const stripes: Readonly<Record<string, [color: string, height: number][]>> = {
  th: [
    ['#a51931', 1],
    ['#f4f5f8', 1],
    ['#2d2a4a', 2],
    ['#f4f5f8', 1],
    ['#a51931', 1],
  ],
  id: [
    ['#ce1126', 3],
    ['#fff', 3],
  ],
  hk: [['#de2910', 6]],
  eu: [['#003399', 6]],
  kr: [['#fff', 6]],
}

export function drawFlag(key: string): string {
  let top = 0
  // Unknown keys get one plain band. `inter` relies on this, because it has only an emblem.
  const bands = (stripes[key] ?? [['#3b8ea5', 6]]).map(([color, height]) => {
    top += height
    // `top` already includes this band, so its height is subtracted again. The third band of `th`
    // starts at 4 - 2 = 2.
    return `<rect y="${top - height}" width="9" height="${height}" fill="${color}"/>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="90" height="60" viewBox="0 0 9 6">${bands.join('')}${emblems[key] ?? ''}</svg>`
}

const star = '<circle r=".22" fill="#fc0"/>'
const petal = '<ellipse cy="-.85" rx=".42" ry=".75" fill="#fff"/>'
const globe = 'M-2 0H2M0-2V2M0-2C-1.4-1-1.4 1 0 2M0-2C1.4-1 1.4 1 0 2'

/**
 * Can call `around` before its definition because function declarations are hoisted, but `star`,
 * `petal` and `globe` must come first.
 */
const emblems: Readonly<Record<string, string>> = {
  hk: around(5, petal),
  eu: around(12, `<g transform="translate(0 -2)">${star}</g>`),
  kr: '<g transform="translate(4.5 3) rotate(34)"><path d="M-1.5 0a1.5 1.5 0 0 1 3 0z" fill="#cd2e3a"/><path d="M-1.5 0a1.5 1.5 0 0 0 3 0z" fill="#0047a0"/><circle cx="-.75" r=".75" fill="#cd2e3a"/><circle cx=".75" r=".75" fill="#0047a0"/></g>',
  inter: `<g transform="translate(4.5 3)" fill="none" stroke="#fff" stroke-width=".25"><circle r="2"/><path d="${globe}"/></g>`,
}

/**
 * Turns copies around [0, 0], then moves them to the flag's center. Five copies are 72 degrees
 * apart. The shape needs its own distance from [0, 0], or the copies would pile up.
 */
function around(count: number, shape: string): string {
  const turned = Array.from(
    { length: count },
    (_, index) => `<g transform="rotate(${(index * 360) / count})">${shape}</g>`,
  )
  return `<g transform="translate(4.5 3)">${turned.join('')}</g>`
}
