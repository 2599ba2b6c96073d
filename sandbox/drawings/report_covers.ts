/**
 * Draws the covers of reports: a wide SVG with a diagonal gradient, two faint circles and a motif
 * in the middle. A table holds the two gradient colours and the motif for each key. The motif can
 * also be had on its own, without the cover, for use inside another SVG. The two ways differ on an
 * unknown key: the bare motif is then an empty string, while the whole cover is null. A badge with
 * a fixed look stands beside them as a ready string.
 */
interface Cover {
  /**
   * The first colour starts the gradient at the top left and the second ends it at the bottom
   * right.
   */
  readonly background: readonly [light: string, dark: string]
  /** SVG elements in an area of 200 × 200 units. */
  readonly motif: string
}

/**
 * The leaf grows from the origin, so a rotation turns it about its base. SVG applies a list of
 * transforms from right to left: with "translate(104 78) rotate(-100) scale(.8)" the leaf is
 * shrunk, then turned, then moved, and its base ends exactly at (104, 78). This constant must
 * stand before `covers`, which calls it while the module loads.
 */
const leaf = (transform: string, fill: string): string =>
  `<path d="M0 0c6-34 34-48 66-46-2 34-24 58-58 54" fill="${fill}" transform="${transform}"/>`

/**
 * Elements are painted in the order written. In `nutrition` the bowl follows the leaves and fruit,
 * so its top edge at y = 104 hides the lower part of the fruit and they seem to lie inside it.
 */
const covers: Readonly<Record<string, Cover>> = {
  nutrition: {
    background: ['#e4f4e1', '#b9e2b5'],
    motif: `${leaf('translate(96 74) rotate(-30)', '#4da356')}${leaf('translate(104 78) rotate(-100) scale(.8)', '#79c06f')}
<circle cx="78" cy="96" r="26" fill="#ff7a59"/><circle cx="124" cy="92" r="22" fill="#ffc857"/><path d="M98 98c0-20 14-30 18-34" stroke="#2f7d3a" stroke-width="4" fill="none"/>
<path d="M32 104h136c0 44-30 68-68 68s-68-24-68-68z" fill="#fff"/><path d="M44 122h112" stroke="#b9e2b5" stroke-width="6" stroke-linecap="round"/>`,
  },
  'food-sensitivity': {
    background: ['#e3f1fb', '#b5d8f0'],
    motif: `<path d="M58 40h58l-7 128H65z" fill="#fff" opacity=".75"/><path d="M61 78h52l-5 90H66z" fill="#fff"/>
<path d="M61 78c18-12 34 10 52 0v14H62z" fill="#e7f2fa"/><path d="M128 170V84m0 18-16-12m16 12 16-12m-16 30-16-12m16 12 16-12m-16 30-16-12m16 12 16-12" stroke="#d99a2b" stroke-width="8" stroke-linecap="round" fill="none"/>
<ellipse cx="128" cy="76" rx="8" ry="14" fill="#d99a2b"/>`,
  },
  sleep: {
    background: ['#3d4a8f', '#1f2757'],
    motif: `<path d="M118 34a62 62 0 1 0 48 96 52 52 0 0 1-48-96z" fill="#ffe8a3"/>
<path d="M150 46l5 12 12 5-12 5-5 12-5-12-12-5 12-5z" fill="#fff"/><circle cx="178" cy="96" r="4" fill="#fff"/><circle cx="36" cy="44" r="4" fill="#fff"/><circle cx="22" cy="118" r="3" fill="#fff"/>
<path d="M48 178a22 22 0 0 1 4-43 30 30 0 0 1 56-6 24 24 0 0 1 34 22 14 14 0 0 1-2 27z" fill="#fff" opacity=".92"/>`,
  },
  fitness: {
    background: ['#ffe9d9', '#ffc39c'],
    motif: `<path d="M34 132c20 0 34-18 44-44l26 16c12 18 34 22 54 24 14 2 20 12 20 26H34z" fill="#ff7a59"/>
<path d="M34 154h144v8a8 8 0 0 1-8 8H42a8 8 0 0 1-8-8z" fill="#fff"/><path d="m88 104 14-10m0 20 14-10m2 18 12-10" stroke="#fff" stroke-width="6" stroke-linecap="round"/>
<path d="M16 84h34M8 106h26" stroke="#fff" stroke-width="7" stroke-linecap="round"/>`,
  },
  weight: {
    background: ['#eae6fb', '#c6bbf0'],
    motif: `<rect x="36" y="52" width="128" height="118" rx="24" fill="#fff"/><path d="M64 108a36 36 0 0 1 72 0z" fill="#7c67d8"/>
<path d="m100 106 16-20" stroke="#fff" stroke-width="6" stroke-linecap="round"/><path d="M76 98l6 4m18-22v8m24 10-6 4" stroke="#fff" stroke-width="4" stroke-linecap="round"/>
<path d="M70 140h60" stroke="#c6bbf0" stroke-width="8" stroke-linecap="round"/>`,
  },
  skin: {
    background: ['#fff3d6', '#ffdc9a'],
    motif: `<circle cx="134" cy="66" r="26" fill="#ffb636"/><path d="M134 24v-10m0 104v-8m42-44h10m-22-30 8-8m-8 68 8 8m-68-76-8-8" stroke="#ffb636" stroke-width="7" stroke-linecap="round"/>
<path d="M78 60c24 34 40 54 40 76a40 40 0 0 1-80 0c0-22 16-42 40-76z" fill="#fff"/><path d="M56 138c0 14 10 24 22 24" stroke="#ffdc9a" stroke-width="7" stroke-linecap="round" fill="none"/>`,
  },
  heart: {
    background: ['#ffe1e4', '#ffb3bb'],
    motif: `<path d="M100 172C40 130 24 102 24 76a38 38 0 0 1 76-12 38 38 0 0 1 76 12c0 26-16 54-76 96z" fill="#ec4c60"/>
<path d="M38 100h34l12-26 20 52 14-34 8 8h36" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round" fill="none"/>`,
  },
  medicines: {
    background: ['#dcf4f1', '#a5ded8'],
    motif: `<g transform="rotate(-40 100 100)"><rect x="26" y="74" width="148" height="56" rx="28" fill="#fff"/><path d="M100 74h46a28 28 0 0 1 0 56h-46z" fill="#0b8a82"/>
<path d="M48 90h34" stroke="#dcf4f1" stroke-width="8" stroke-linecap="round"/></g><circle cx="156" cy="156" r="16" fill="#ffc857"/><path d="M146 156h20" stroke="#fff" stroke-width="4"/><circle cx="44" cy="46" r="12" fill="#ff7a59"/>`,
  },
}

/**
 * Yields bare elements without an svg element around them. The empty string for an unknown key can
 * be inserted in a template as it is, so no check is needed.
 */
export const coverMotif = (key: string): string => covers[key]?.motif ?? ''

export function drawReportCover(key: string): string | null {
  const cover = covers[key]
  if (!cover) return null
  const [light, dark] = cover.background
  // The motif's 200 units are moved by 150, so they span x = 150 to 350 and sit in the middle of
  // the width of 500. The gradient has the id "g", as in `premiumBadge`; if both were put inline
  // in one page, `url(#g)` would find the same gradient for both.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="500" height="260" viewBox="0 0 500 260">
  <linearGradient id="g" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>
  <rect width="500" height="260" fill="url(#g)"/>
  <circle cx="430" cy="20" r="120" fill="#fff" opacity=".16"/><circle cx="40" cy="250" r="90" fill="#fff" opacity=".16"/>
  <g transform="translate(150 28)">${cover.motif}</g>
</svg>`
}

/**
 * The right edge runs in from x = 150 to 138 at half the height and back out again, which cuts a
 * notch like the end of a ribbon.
 */
export const premiumBadge = `<svg xmlns="http://www.w3.org/2000/svg" width="150" height="40" viewBox="0 0 150 40">
  <linearGradient id="g" x2="1"><stop stop-color="#8a6414"/><stop offset="1" stop-color="#6e4c06"/></linearGradient>
  <path d="M0 0h150l-12 20 12 20H0z" fill="url(#g)"/>
</svg>`
