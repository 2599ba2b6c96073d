/*
 * Draws signs for the shop: bank logos, flash sale banners and a label for coins. Logos and
 * banners are looked up by name and give null when there is no entry. A banner's name also carries
 * its language, and its pictures come from the product shapes, scaled down. The label never
 * varies, so it is built once, when the module loads.
 */
import { lettering } from './lettering'
import { shapes } from './product_shapes'

const bankLogos: Readonly<Record<string, readonly [color: string, mark: string]>> = {
  'chao-phraya': [
    '#1d5fa8',
    '<path d="M14 40c10-12 18 12 28 0s18 12 28 0v10c-10 12-18-12-28 0s-18-12-28 0z" fill="#fff"/><path d="M42 14l10 14H32z" fill="#fff"/>',
  ],
  'siam-lotus': [
    '#7b3f98',
    '<path d="M42 66C20 54 24 30 42 16c18 14 22 38 0 50z" fill="#fff"/><path d="M42 66C18 68 10 50 14 38c14 2 26 12 28 28 2-16 14-26 28-28 4 12-4 30-28 28z" fill="#fff" opacity=".65"/>',
  ],
  andaman: [
    '#0f978d',
    '<circle cx="42" cy="42" r="24" fill="none" stroke="#fff" stroke-width="8"/><circle cx="42" cy="42" r="8" fill="#fff"/>',
  ],
  'doi-suthep': [
    '#3c8a4a',
    '<path d="M10 62l22-36 12 18 8-12 22 30z" fill="#fff"/><circle cx="58" cy="22" r="7" fill="#ffd76a"/>',
  ],
}

export function drawBankLogo(name: string): string | null {
  const logo = bankLogos[name]
  if (!logo) return null
  const [color, mark] = logo
  // The marks are drawn for an area of 84 × 84 units, shown here at twice that size.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="168" height="168" viewBox="0 0 84 84"><rect width="84" height="84" rx="18" fill="${color}"/>${mark}</svg>`
}

const flashSales: Readonly<Record<string, Readonly<Record<string, readonly [title: string, text: string]>>>> = {
  midday: {
    en: ['Flash sale', '25% off until tonight'],
    th: ['แฟลชเซล', 'ลด 25% ถึงคืนนี้เท่านั้น'],
    zh: ['限時優惠', '七五折，今晚截止'],
  },
  weekend: {
    en: ['Weekend deal', 'Soon: DNA tests at 30% off'],
    th: ['ดีลสุดสัปดาห์', 'เร็ว ๆ นี้ ชุดตรวจ DNA ลด 30%'],
    zh: ['週末優惠', '即將開始，DNA 檢測七折'],
  },
}

export function drawFlashSale(name: string): string | null {
  // The language is required: "midday-th" gives "midday" and "th", while plain "midday" does not
  // match. Both parts are then empty, no entry is found, and the result is null.
  const [, key = '', language = ''] = /^(.*)-(en|th|zh)$/.exec(name) ?? []
  const texts = flashSales[key]?.[language]
  if (!texts) return null
  const [title, text] = texts
  // Both limits on the width end at the same place, 52 + 204 = 256 and 20 + 236 = 256. The
  // dropper's body starts at about 226 + 72 × .52 = 263.4, so change these numbers together. The
  // kit comes second and overlaps the dropper.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1170" height="570" viewBox="0 0 390 190">
  <linearGradient id="g" x2="1" y2="1"><stop stop-color="#fbaa19"/><stop offset="1" stop-color="#f26922"/></linearGradient>
  <rect width="390" height="190" fill="url(#g)"/><circle cx="330" cy="60" r="110" fill="#fff" opacity=".14"/><circle cx="20" cy="180" r="70" fill="#fff" opacity=".1"/>
  <g transform="translate(226 8) scale(.52)">${shapes.dropper('#d98b2b', 'VITAMIN\nC')}</g><g transform="translate(276 14) scale(.5)">${shapes.kit('#0f978d', 'DNA')}</g>
  <path d="M32 34l-12 20h10l-4 16 16-22H32z" fill="#fff"/>
  ${lettering(title, { x: 52, y: 60, size: 25, fill: '#fff', isBold: true, maxWidth: 204 })}
  ${lettering(text, { x: 20, y: 96, size: 16, fill: '#fff', maxWidth: 236 })}
</svg>`
}

/**
 * The text may reach x = 22 + 46 = 68, which keeps it within the rounded end of the label at 76.
 */
export const coinbackLabel = `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="60" viewBox="0 0 100 20">
  <path d="M0 0h66a10 10 0 010 20H0z" fill="#0a7870"/><circle cx="11" cy="10" r="7" fill="#ffc23d"/><circle cx="11" cy="10" r="5.200" fill="#f0a020"/>
  <path d="M8.600 8l2.400 4.600 2.400-4.600" fill="none" stroke="#fff" stroke-width="1.400" stroke-linecap="round" stroke-linejoin="round"/>
  ${lettering('Coinback', { x: 22, y: 13.5, size: 9.5, fill: '#fff', isBold: true, maxWidth: 46 })}
</svg>`
