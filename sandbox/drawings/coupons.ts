/*
 * Draws the pictures of coupons and rewards as SVG text in three views: a wide one, a closer one
 * and a square one. Each motif is stored once with its two background colors, and the views differ
 * only in canvas, scale and position, so a new motif needs no work per view. The motifs, including
 * those made by `shapes` and `lettering`, become plain strings when the module loads. A request
 * splits its name into motif and view, looks up the motif and fills in one of two templates.
 */
import { lettering } from './lettering'
import { shapes } from './product_shapes'

/** `motif` contains SVG elements in an area of 240 × 240 units. */
const motifs: Readonly<Record<string, readonly [background: string, shade: string, motif: string]>> = {
  welcome: [
    '#ffe6de',
    '#ffc4b3',
    `<rect x="56" y="104" width="128" height="98" rx="8" fill="#ff7a59"/><rect x="46" y="82" width="148" height="32" rx="6" fill="#f0643f"/>
<path d="M108 82h24v120h-24z" fill="#fff" opacity=".85"/><path d="M120 82c-52-12-50-54-20-50 16 2 20 30 20 50 0-20 4-48 20-50 30-4 32 38-20 50z" fill="none" stroke="#fff" stroke-width="9"/>`,
  ],
  vitamins: ['#dfeffa', '#b9dcf3', shapes.jar('#2f7fb5', 'DAILY')],
  premium: ['#fff3d6', '#f6dc9c', shapes.kit('#c2932f', 'PREMIUM')],
  coffee: [
    '#efe5df',
    '#d9c3b6',
    `<path d="M70 84h100l-12 118a10 10 0 0 1-10 8H92a10 10 0 0 1-10-8z" fill="#fff"/><path d="M75 122h90l-5 48H80z" fill="#b5713c"/>
<rect x="62" y="66" width="116" height="22" rx="8" fill="#3d2c24"/><path d="M96 50c-8-12 8-16 0-30M122 50c-8-12 8-16 0-30M146 50c-8-12 8-16 0-30" fill="none" stroke="#b5713c" stroke-width="5" stroke-linecap="round" opacity=".6"/>
<path d="M120 158c-20-14-16-26-8-26 4 0 8 4 8 7 0-3 4-7 8-7 8 0 12 12-8 26z" fill="#fff"/>`,
  ],
  gym: [
    '#e6eaed',
    '#c4ced4',
    `<g transform="rotate(-18 120 130)"><path d="M40 130h160" stroke="#3b4a54" stroke-width="14"/><rect x="46" y="82" width="26" height="96" rx="8" fill="#0f978d"/>
<rect x="168" y="82" width="26" height="96" rx="8" fill="#0f978d"/><rect x="26" y="98" width="20" height="64" rx="7" fill="#0a7870"/><rect x="194" y="98" width="20" height="64" rx="7" fill="#0a7870"/></g>`,
  ],
  smoothie: [
    '#e9f5d9',
    '#cce7ab',
    `<path d="M122 96l26-74" stroke="#ff7a59" stroke-width="8" stroke-linecap="round"/><path d="M58 84h72l-8 118H66z" fill="#7ab83a"/><path d="M58 84h72l-2 26H60z" fill="#fff" opacity=".5"/>
<path d="M116 104h70l-8 98h-54z" fill="#e0568a"/><path d="M116 104h70l-2 22h-66z" fill="#fff" opacity=".5"/><circle cx="92" cy="80" r="17" fill="#f5b13d"/><circle cx="152" cy="100" r="14" fill="#b3434b"/>`,
  ],
  massage: [
    '#f1e9e0',
    '#dccbb7',
    `<ellipse cx="120" cy="190" rx="76" ry="20" fill="#4b5a58"/><ellipse cx="122" cy="158" rx="58" ry="18" fill="#667a77"/><ellipse cx="118" cy="130" rx="40" ry="15" fill="#82938f"/>
<path d="M118 116c-44-16-40-50 0-76 40 26 44 60 0 76z" fill="#f7a8bd"/><path d="M118 116c-20-16-20-46 0-70 20 24 20 54 0 70z" fill="#fff" opacity=".5"/>`,
  ],
  yoga: [
    '#e5e8fb',
    '#c5ccf5',
    `<circle cx="120" cy="66" r="20" fill="#b5713c"/><path d="M92 150c0-40 8-58 28-58s28 18 28 58z" fill="#5b6fd6"/><path d="M48 190c20-44 124-44 144 0-30 14-114 14-144 0z" fill="#3b4a9e"/>
<path d="M94 112l-36 46M146 112l36 46" stroke="#b5713c" stroke-width="12" stroke-linecap="round"/><ellipse cx="120" cy="202" rx="92" ry="10" fill="#0f978d"/>`,
  ],
  birthday: [
    '#fde6ec',
    '#f9c3d1',
    `<path d="M52 204v-66a12 12 0 0 1 12-12h112a12 12 0 0 1 12 12v66z" fill="#d9698a"/><path d="M52 144c12 20 24 20 34 0 12 20 24 20 34 0 12 20 24 20 34 0 12 20 24 20 34 0v-6a12 12 0 0 0-12-12H64a12 12 0 0 0-12 12z" fill="#fff"/>
<path d="M92 126V92M120 126V84M148 126V92" stroke="#0f978d" stroke-width="9"/><g fill="#f5b13d"><circle cx="92" cy="80" r="8"/><circle cx="120" cy="72" r="8"/><circle cx="148" cy="80" r="8"/></g><path d="M36 204h168" stroke="#b3434b" stroke-width="8" stroke-linecap="round"/>`,
  ],
  'new-year': [
    '#e2e8fb',
    '#bccaf5',
    `<g fill="none" stroke-width="7" stroke-linecap="round"><path d="M120 40v36M120 124v36M60 100h36M144 100h36M78 58l25 25M137 117l25 25M78 142l25-25M137 83l25-25" stroke="#f5b13d"/>
<path d="M60 170v20M60 206v8M42 192h10M68 192h10M180 166v16M180 200v8M164 184h8M188 184h8" stroke="#ff7a59"/></g>`,
  ],
  team: [
    '#dcf4f1',
    '#aee0da',
    `<path d="M120 200C36 144 44 72 84 72c18 0 36 14 36 30 0-16 18-30 36-30 40 0 48 72-36 128z" fill="#0f978d"/><path d="M78 132h24l12-22 18 40 12-18h22" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>`,
  ],
  friends: [
    '#ffe9d9',
    '#ffd0b5',
    `<circle cx="88" cy="90" r="30" fill="#f4c9a8"/><path d="M34 204c4-52 28-72 54-72s50 20 54 72z" fill="#ff7a59"/><circle cx="154" cy="90" r="30" fill="#e8b48f"/><path d="M100 204c4-52 28-72 54-72s50 20 54 72z" fill="#0f978d"/>`,
  ],
  'shop-voucher': [
    '#e3f3f0',
    '#bfe4df',
    `<g transform="rotate(-8 120 130)"><path d="M34 84h172a8 8 0 0 1 8 8v22a16 16 0 0 0 0 32v22a8 8 0 0 1-8 8H34a8 8 0 0 1-8-8v-22a16 16 0 0 0 0-32V92a8 8 0 0 1 8-8z" fill="#0f978d"/>
<path d="M156 94v74" stroke="#fff" stroke-width="5" stroke-dasharray="9 8"/>${lettering('200 THB', { x: 92, y: 140, size: 25, fill: '#fff', isBold: true, isCentered: true })}</g>`,
  ],
  'tote-bag': [
    '#fff3d6',
    '#f6dc9c',
    `<path d="M88 98V66a32 32 0 0 1 64 0v32" fill="none" stroke="#c9b795" stroke-width="11"/><path d="M56 92h128l12 112a8 8 0 0 1-8 8H52a8 8 0 0 1-8-8z" fill="#f5ead2"/><path d="M56 92h16L62 212H52a8 8 0 0 1-8-8z" fill="#fff" opacity=".6"/>
<path d="M120 186c-36-14-34-46 0-66 34 20 36 52 0 66z" fill="#0f978d"/><path d="M120 186v-42" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`,
  ],
  bottle: [
    '#dfeffa',
    '#b9dcf3',
    `<rect x="96" y="26" width="48" height="30" rx="8" fill="#3b4a54"/><path d="M92 58h56c18 12 22 24 22 40v98a14 14 0 0 1-14 14H84a14 14 0 0 1-14-14V98c0-16 4-28 22-40z" fill="#0b8177"/><path d="M70 120h100v52H70z" fill="#fff" opacity=".92"/>
<path d="M106 130l14 32 14-32" fill="none" stroke="#ff7a59" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/><path d="M84 84c4-8 8-12 14-16v128H84z" fill="#fff" opacity=".22"/>`,
  ],
}

/**
 * Draws the picture of a coupon, such as "coffee". "coffee-in-use" is a closer view, and "coffee-small" is a square
 * picture.
 */
export function drawCoupon(name: string): string | null {
  // The first group is lazy so that the suffix isn't swallowed: "coffee-in-use" gives the key
  // "coffee" and the view "-in-use". A greedy group would take the whole name, and the optional
  // suffix would stay empty. Hyphens elsewhere are kept, so "shop-voucher" is a key with an
  // undefined view. A new motif's key must not end in one of the suffixes.
  const [, key = '', view] = /^(.*?)(-in-use|-small)?$/.exec(name) ?? []
  const drawing = motifs[key]
  // Covers an unknown motif as well as a name that is only a suffix, such as "-small", where the
  // key is empty.
  if (!drawing) return null
  // `background` fills the canvas, and `shade` colors the large circle behind the motif.
  const [background, shade, motif] = drawing
  // Has to return before the code below, which takes any remaining view to be the closer one.
  if (view === '-small') {
    // The area of 240 units is shown at 300 pixels, 1.25 pixels per unit. At scale .8 the motif
    // shrinks to 192 units and covers x 24 to 216, which centers it and leaves a margin. The
    // circle behind it covers x 18 to 222, so it shows a little on both sides.
    return `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300" viewBox="0 0 240 240">
  <rect width="240" height="240" fill="${background}"/><circle cx="120" cy="126" r="102" fill="${shade}" opacity=".6"/><g transform="translate(24 20) scale(.8)">${motif}</g>
</svg>`
  }
  // The normal view centers the motif on the canvas of 450 units: 105 + 240 / 2 = 225. The closer
  // view enlarges it to 240 × 1.25 = 300 units, exactly the height of the canvas, which is why its
  // vertical offset below is 0 instead of 34. It then covers x 10 to 310, left of the center.
  const [x, size] = view ? [10, 1.25] : [105, 1]
  // Two pixels per unit. In the closer view the circles change sides: the shaded one moves right
  // to 380 and runs past the edge at 450, filling the space beside the motif, while the pale one
  // moves left to 60. In the normal view the shaded circle sits at 225, directly behind the motif.
  // The motif comes last, so that both circles stay behind it.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="600" viewBox="0 0 450 300">
  <rect width="450" height="300" fill="${background}"/><circle cx="${view ? 380 : 225}" cy="160" r="150" fill="${shade}" opacity=".55"/><circle cx="${view ? 60 : 410}" cy="30" r="70" fill="#fff" opacity=".45"/>
  <g transform="translate(${x} ${view ? 0 : 34}) scale(${size})">${motif}</g>
</svg>`
}
