/*
 * Draws banners in two layers: a background that can be stretched, and a text layer with a motif
 * and no background of its own. Both come from the same table, and the name decides which one is
 * returned: with a language at its end it gives the text, without one the background.
 * `drawTabBanner` and `drawShopBanner` differ in size and layout, which they hand to `draw` as
 * values and a callback. `draw` does the lookup and gives null for an unknown banner.
 */
import { lettering } from './lettering'

interface Banner {
  readonly background: readonly [left: string, right: string]
  readonly ink: string
  /**
   * Keyed by the language codes that the pattern in `draw` accepts. A new language must be added
   * in both places.
   */
  readonly texts: Readonly<Record<string, readonly [title: string, text: string]>>
  /** SVG elements in an area of 160 × 160 units. */
  readonly motif: string
}

/**
 * Only the horizontal position and the colour vary. A kit is 52 wide, so two kits at 22 and 86 end
 * at 74 and 138, which leaves 22 units free at both sides of the motif's area.
 */
const kit = (x: number, fill: string): string =>
  `<g transform="translate(${x} 34)"><rect width="52" height="92" rx="10" fill="${fill}"/><rect x="14" y="-10" width="24" height="18" rx="5" fill="#ff7a59"/>
<path d="M18 24c20 10-4 18 16 28s-4 18-16 28M34 24c-20 10 4 18-16 28s4 18 16 28" stroke="#fff" stroke-width="4" fill="none" stroke-linecap="round"/></g>`

const banners: Readonly<Record<string, Banner>> = {
  'family-week': {
    background: ['#ffe9d9', '#ffd0b5'],
    ink: '#7a2e0e',
    texts: {
      en: ['Family week', '20% off the second kit'],
      th: ['สัปดาห์ครอบครัว', 'ชุดที่สองลด 20%'],
      zh: ['家庭週', '第二套 DNA 檢測八折'],
    },
    motif: kit(22, '#0b8a82') + kit(86, '#41bcb1'),
  },
  friends: {
    background: ['#dcf4f1', '#b5e4de'],
    ink: '#0b4f4a',
    texts: {
      en: ['Bring a friend', 'Get 500 coins'],
      th: ['ชวนเพื่อนมาตรวจ', 'รับ 500 เหรียญ'],
      zh: ['邀請朋友', '即送 500 金幣'],
    },
    motif: `<circle cx="52" cy="56" r="24" fill="#f4c9a8"/><path d="M12 136c2-34 20-48 40-48s38 14 40 48z" fill="#ff7a59"/>
<circle cx="108" cy="56" r="24" fill="#e8b48f"/><path d="M68 136c2-34 20-48 40-48s38 14 40 48z" fill="#0b8a82"/>`,
  },
  'family-set': {
    background: ['#e2e8fb', '#c3cff7'],
    ink: '#26357d',
    texts: {
      en: ['Four kits, one price', 'Save 4,000 THB as a family'],
      th: ['สี่ชุดในราคาเดียว', 'ทั้งครอบครัวประหยัด 4,000 บาท'],
      zh: ['四套一個價', '一家人慳 4,000 THB'],
    },
    motif: kit(4, '#5b6fd6') + kit(58, '#7f90e6') + kit(112, '#a5b2f2'),
  },
  'harbour-hospital': {
    background: ['#e3f1fb', '#c3dff3'],
    ink: '#143b63',
    texts: {
      en: ['Harbour Hospital', 'Your DNA test, with our doctors'],
      th: ['โรงพยาบาลฮาร์เบอร์', 'ตรวจ DNA พร้อมทีมแพทย์ของเรา'],
      zh: ['海港醫院', 'DNA 檢測，醫生同行'],
    },
    motif: `<rect x="22" y="46" width="116" height="90" rx="10" fill="#fff"/><path d="M80 58v36m-18-18h36" stroke="#ec4c60" stroke-width="12" stroke-linecap="round"/>
<path d="M68 136v-22h24v22" fill="#143b63"/><path d="M36 64h10m-10 22h10m68-22h10m-10 22h10" stroke="#c3dff3" stroke-width="10"/>`,
  },
}

/**
 * The text may reach x = 40 + 500 = 540, and the motif takes up 560 to 720, so the two stay apart.
 */
export const drawTabBanner = (name: string): string | null =>
  draw(
    name,
    { height: 160, slope: 'x2="1"' },
    (
      { ink, motif },
      title,
      text,
    ) => `<svg xmlns="http://www.w3.org/2000/svg" width="748" height="160" viewBox="0 0 748 160">
  ${lettering(title, { x: 40, y: 72, size: 38, fill: ink, isBold: true, maxWidth: 500 })}
  ${lettering(text, { x: 40, y: 118, size: 28, fill: ink, maxWidth: 500 })}
  <g transform="translate(560 0)">${motif}</g>
</svg>`,
  )

/**
 * The motif is scaled to 160 × .85 = 136 units and starts at 254, so it ends at the right edge,
 * 390. The text stops at 24 + 226 = 250, just before it.
 */
export const drawShopBanner = (name: string): string | null =>
  draw(
    name,
    { height: 190, slope: 'x2="1" y2="1"' },
    (
      { ink, motif },
      title,
      text,
    ) => `<svg xmlns="http://www.w3.org/2000/svg" width="1170" height="570" viewBox="0 0 390 190">
  <circle cx="320" cy="76" r="92" fill="#fff" opacity=".35"/><g transform="translate(254 6) scale(.85)">${motif}</g>
  ${lettering(title, { x: 24, y: 70, size: 25, fill: ink, isBold: true, maxWidth: 226 })}
  ${lettering(text, { x: 24, y: 102, size: 16, fill: ink, maxWidth: 226 })}
</svg>`,
  )

/** Draws the background of a banner. If `name` ends with a language, as in "family-week-th", draws the text instead. */
function draw(
  name: string,
  { height, slope }: { readonly height: number; readonly slope: string },
  contents: (banner: Banner, title: string, text: string) => string,
): string | null {
  // "family-week-th" gives "family-week" and "th". A name without a language does not match at
  // all, so the key falls back to the whole name and the language stays undefined.
  const [, key = name, language] = /^(.*)-(en|th|zh)$/.exec(name) ?? []
  const banner = banners[key]
  if (!banner) return null
  // The empty strings are what the background case gets, where they go unused, and they also stand
  // in if a banner lacks the language.
  const [title = '', text = ''] = banner.texts[language ?? ''] ?? []
  if (language) return contents(banner, title, text)
  const [left, right] = banner.background
  // `preserveAspectRatio="none"` lets the background fill a box of any proportions. That is why
  // the text is a separate drawing: in this one the letters would be stretched as well. With a
  // slope of only `x2="1"` the gradient runs level, as `y2` is 0 by default; adding `y2="1"` makes
  // it diagonal.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="${height}" viewBox="0 0 1200 ${height}" preserveAspectRatio="none">
  <linearGradient id="g" ${slope}><stop stop-color="${left}"/><stop offset="1" stop-color="${right}"/></linearGradient>
  <rect width="1200" height="${height}" fill="url(#g)"/>
</svg>`
}
