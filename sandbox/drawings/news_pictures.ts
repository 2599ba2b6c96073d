/**
 * Draws the news illustrations as SVG strings, from a table of hand-made scenes and a name such as
 * "run-2". The part before the hyphen finds the scene, and the number after it chooses the
 * background colors and whether the drawing is mirrored. So one drawing serves several pictures.
 * The table is filled once when the module loads, with `leaf` and `star` adding repeated shapes to
 * the drawings. After that, `drawNewsPicture` only looks up a scene and wraps it in an SVG frame,
 * so the same name gives the same picture.
 */
interface Scene {
  /** Pairs of colors, for top and bottom. The number in the picture's name selects the pair, such as 2 in "sleep-2". */
  readonly backgrounds: readonly (readonly [string, string])[]
  /** SVG elements in an area of 400 × 225 units. */
  readonly drawing: string
}

/**
 * The outline starts at its base, [0, 0], and reaches up and right to [44, -30]. SVG applies the
 * transforms from right to left: scale, rotate, then move. So the base lands exactly on `x`, `y`
 * whatever the turn and size, and several leaves can grow from nearly the same spot. `turn` is in
 * degrees, and negative values turn counterclockwise. For example, `leaf(190, 96, -38, …, 1.5)`
 * stretches the tip to [66, -45], turns it to about [24, -76] and so ends near [214, 20]. Changing
 * the order of the transforms would shift the base.
 */
const leaf = (x: number, y: number, turn: number, fill: string, size = 1): string =>
  `<path d="M0 0c4-22 22-32 44-30-2 22-16 36-38 34z" fill="${fill}" transform="translate(${x} ${y}) rotate(${turn}) scale(${size})"/>`
/**
 * A star with four points around its own center, so `x`, `y` is the middle and not a corner. It is
 * 16 units wide at size 1, and `star(30, 96, 0.5)` covers 8 units, from x 26 to 34. The fill is
 * fixed to white, so it shows up only on a dark background such as those of `sleep`.
 */
const star = (x: number, y: number, size: number): string =>
  `<path d="M0-8l2 6 6 2-6 2-2 6-2-6-6-2 6-2z" fill="#fff" transform="translate(${x} ${y}) scale(${size})"/>`

/**
 * The keys can't contain a hyphen, because the name is cut at the first one. Inside a drawing,
 * later elements cover earlier ones. Bent or curved lines need `fill="none"`, on themselves or
 * their group, because SVG fills open paths with black by default; straight lines enclose no area
 * and can go without. Round line ends come from the outer `<svg>`. The eyes in `weather` depend on
 * them: `h0` is a line of zero length, which appears as a dot only with round ends. The id "g" is
 * taken by the background gradient, so a drawing must not define it again.
 */
const scenes: Readonly<Record<string, Scene>> = {
  sleep: {
    backgrounds: [
      ['#2b3674', '#6a5fb0'],
      ['#1d2b53', '#3f7f99'],
    ],
    drawing: `${star(60, 48, 1)}${star(130, 30, 0.6)}${star(210, 58, 0.8)}${star(352, 34, 0.7)}${star(30, 96, 0.5)}
<path d="M306 28a38 38 0 1 0 30 58 32 32 0 0 1-30-58z" fill="#ffe8a3"/>
<path d="M0 178c60-30 120-22 190-8s140 8 210-16v71H0z" fill="#fff" opacity=".12"/>
<rect x="70" y="140" width="260" height="52" rx="16" fill="#fff"/><path d="M70 166c44-22 90-24 140-14s86 4 120-8v34a16 16 0 0 1-16 16H86a16 16 0 0 1-16-16z" fill="#ff9c7d"/>
<rect x="84" y="118" width="84" height="36" rx="16" fill="#e9ecff"/><circle cx="132" cy="118" r="24" fill="#f0c8a6"/><path d="M108 116c0-34 50-34 50 2-16-2-22-8-27-14-6 7-13 11-23 12z" fill="#3b2a26"/>
<path d="M120 122q5 4 9 0m8 0q5 4 9 0" stroke="#3b2a26" stroke-width="2.500" fill="none"/><path d="M62 128v80m276-80v80" stroke="#0a7870" stroke-width="12"/>`,
  },
  bowl: {
    backgrounds: [
      ['#dff3dc', '#a9d8a4'],
      ['#fdf0d2', '#f6cf8a'],
    ],
    drawing: `<circle cx="330" cy="50" r="70" fill="#fff" opacity=".35"/><path d="M0 186h400v39H0z" fill="#fff" opacity=".55"/>
${leaf(190, 96, -38, '#4da356', 1.5)}${leaf(206, 100, -100, '#79c06f', 1.2)}${leaf(232, 96, 4, '#3a8c48', 1.1)}
<circle cx="164" cy="110" r="25" fill="#ff7a59"/><circle cx="214" cy="108" r="21" fill="#ffc857"/><circle cx="252" cy="114" r="17" fill="#ec4c60"/><ellipse cx="136" cy="118" rx="14" ry="18" fill="#7c4a8f"/>
<path d="M102 116h196c0 54-42 80-98 80s-98-26-98-80z" fill="#fff"/><path d="M116 134h168" stroke="#0a7870" stroke-width="6"/><path d="M124 146h152" stroke="#ff7a59" stroke-width="3"/>
<path d="M60 92v104M50 92v26a10 10 0 0 0 20 0V92" stroke="#0a7870" stroke-width="6" fill="none"/>`,
  },
  coffee: {
    backgrounds: [
      ['#f6e6d8', '#e3bd9b'],
      ['#e7eef6', '#b9cfe4'],
    ],
    drawing: `<path d="M0 176h400v49H0z" fill="#8a5a3c" opacity=".25"/><path d="M172 30c-14 14 12 20-2 38M202 24c-16 16 14 24-2 44M232 30c-14 14 12 20-2 38" stroke="#fff" stroke-width="7" fill="none" opacity=".85"/>
<path d="M132 84h136v56a46 46 0 0 1-46 46h-44a46 46 0 0 1-46-46z" fill="#fff"/><path d="M268 98h18a22 22 0 0 1 0 44h-20" stroke="#fff" stroke-width="12" fill="none"/><ellipse cx="200" cy="86" rx="60" ry="10" fill="#6b4226"/>
<path d="M200 152c-26-17-23-33-11-33 6 0 11 4 11 8 0-4 5-8 11-8 12 0 15 16-11 33z" fill="#ff7a59"/><ellipse cx="200" cy="192" rx="104" ry="9" fill="#fff" opacity=".8"/>
<g fill="#6b4226"><ellipse cx="68" cy="184" rx="14" ry="9" transform="rotate(-24 68 184)"/><ellipse cx="98" cy="198" rx="14" ry="9" transform="rotate(18 98 198)"/><ellipse cx="338" cy="190" rx="14" ry="9" transform="rotate(-12 338 190)"/></g>`,
  },
  run: {
    backgrounds: [
      ['#ffe3cf', '#ffb992'],
      ['#d9f0f5', '#9fd3e0'],
    ],
    drawing: `<circle cx="318" cy="62" r="34" fill="#ffd166"/><path d="M0 150c50-40 110-44 170-18s140 20 230-20v113H0z" fill="#7ec4a4"/><path d="M0 182c90-26 210-22 400-6v49H0z" fill="#4da383"/>
<path d="M0 206c110-18 260-18 400-4v12c-140-12-280-12-400 4z" fill="#fff" opacity=".7"/>
<g stroke-width="13" fill="none"><path d="M196 100l-6 40" stroke="#ff7a59" stroke-width="24"/><path d="M192 142l26 18-8 34M188 142l-22 20-28-4" stroke="#23405a"/><path d="M198 104l24 16 16-16M194 104l-24 10-6 20" stroke="#f0c8a6" stroke-width="10"/></g>
<circle cx="204" cy="72" r="16" fill="#f0c8a6"/><path d="M188 70c0-24 34-24 33-2-10 0-14-4-17-8-4 6-9 9-16 10z" fill="#3b2a26"/><path d="M206 198h16M128 154l-4 12" stroke="#fff" stroke-width="8"/>
<path d="M40 100h54M24 124h40M60 146h28" stroke="#fff" stroke-width="5" opacity=".8"/>`,
  },
  stretch: {
    backgrounds: [
      ['#e9e3fb', '#bfb0ec'],
      ['#e0f4ef', '#a4dccf'],
    ],
    drawing: `<circle cx="200" cy="112" r="88" fill="#fff" opacity=".4"/><ellipse cx="200" cy="198" rx="130" ry="12" fill="#0a7870" opacity=".35"/>
<path d="M200 106v46" stroke="#0a7870" stroke-width="34"/><path d="M186 104c-34-8-36-42-10-64M214 104c34-8 36-42 10-64" stroke="#f0c8a6" stroke-width="11" fill="none"/>
<circle cx="200" cy="70" r="17" fill="#f0c8a6"/><path d="M183 70c-2-30 36-30 34 0-9-3-14-7-17-11-4 5-9 9-17 11z" fill="#3b2a26"/><circle cx="200" cy="46" r="8" fill="#3b2a26"/>
<path d="M190 164c-44 0-66 10-74 26h92M210 164c44 0 66 10 74 26h-92" stroke="#ff7a59" stroke-width="18" fill="none"/>
${leaf(52, 190, -60, '#4da383', 1.3)}${leaf(56, 194, 0, '#7ec4a4', 1)}${leaf(346, 190, -100, '#4da383', 1.3)}`,
  },
  heart: {
    backgrounds: [
      ['#ffe1e4', '#ffb3bb'],
      ['#fff0e2', '#ffc9a8'],
    ],
    drawing: `<circle cx="70" cy="40" r="60" fill="#fff" opacity=".35"/><circle cx="350" cy="196" r="80" fill="#fff" opacity=".3"/>
<path d="M200 196C112 140 96 102 104 72c8-36 66-46 96-4 30-42 88-32 96 4 8 30-8 68-96 124z" fill="#ec4c60"/><path d="M122 70c8-18 28-22 42-16" stroke="#fff" stroke-width="8" fill="none" opacity=".6"/>
<path d="M20 118h112l18-36 26 72 22-52 12 16h170" stroke="#fff" stroke-width="9" fill="none"/>`,
  },
  sun: {
    backgrounds: [
      ['#fff1c9', '#ffd07a'],
      ['#d8f1fb', '#9cd7ee'],
    ],
    drawing: `<circle cx="292" cy="76" r="40" fill="#ffb636"/><path d="M292 18V4m0 144v-14m58-58h14m-144 0h14m99-41 10-10m-102 102 10-10m82 0 10 10M251 35l-10-10" stroke="#ffb636" stroke-width="8"/>
<path d="M0 182c70-20 130 14 200 0s130-16 200 0v43H0z" fill="#fff" opacity=".7"/><rect x="96" y="74" width="66" height="118" rx="16" fill="#ff7a59"/><rect x="108" y="52" width="42" height="26" rx="6" fill="#fff"/>
<circle cx="129" cy="128" r="19" fill="#fff"/><path d="M129 116v24m-12-12h24" stroke="#ff7a59" stroke-width="6"/><path d="M190 176c0-14 30-18 34-4s-12 22-22 18" stroke="#fff" stroke-width="10" fill="none"/>`,
  },
  water: {
    backgrounds: [
      ['#d6f0f7', '#8fcde0'],
      ['#e1f3ec', '#9dd6c0'],
    ],
    drawing: `<circle cx="84" cy="60" r="52" fill="#fff" opacity=".35"/><path d="M0 188h400v37H0z" fill="#fff" opacity=".5"/><path d="M146 44h108l-12 150h-84z" fill="#fff" opacity=".65"/><path d="M151 88c18-14 34 12 52 0s32-10 46 0l-9 104h-80z" fill="#42b1cf"/>
<circle cx="178" cy="128" r="6" fill="#fff" opacity=".8"/><circle cx="214" cy="150" r="8" fill="#fff" opacity=".7"/><circle cx="196" cy="106" r="4" fill="#fff"/>
<circle cx="262" cy="54" r="28" fill="#ffd166"/><path d="M262 34v40m-20-20h40m-34-14 28 28m0-28-28 28" stroke="#fff" stroke-width="3"/>${leaf(300, 188, -70, '#4da383', 1.6)}${leaf(304, 192, -10, '#7ec4a4', 1.2)}`,
  },
  market: {
    backgrounds: [
      ['#fff0d8', '#ffcf9a'],
      ['#e2f2dd', '#b2dba6'],
    ],
    drawing: `<path d="M60 36h280l18 44H42z" fill="#ff7a59"/><path d="M102 36 88 80h44l8-44zm76 0-4 44h48l-2-44zm76 0 8 44h46l-16-44z" fill="#fff"/><path d="M42 80h44a22 16 0 0 1-44 0zm90 0h42a21 16 0 0 1-42 0zm90 0h44a22 16 0 0 1-44 0zm90 0h46a23 16 0 0 1-46 0z" fill="#ff7a59"/><path d="M88 80h44a22 16 0 0 1-44 0zm86 0h48a24 16 0 0 1-48 0zm88 0h50a25 16 0 0 1-50 0z" fill="#fff"/>
<path d="M62 96v112m276-112v112" stroke="#8a5a3c" stroke-width="9"/>
<g><circle cx="98" cy="146" r="15" fill="#ec4c60"/><circle cx="126" cy="142" r="15" fill="#ec4c60"/><circle cx="152" cy="148" r="14" fill="#ff9c5a"/><ellipse cx="190" cy="142" rx="10" ry="20" fill="#7c4a8f"/><ellipse cx="212" cy="144" rx="10" ry="20" fill="#7c4a8f"/>${leaf(232, 152, -60, '#4da356', 0.9)}${leaf(254, 152, -70, '#79c06f', 0.9)}<circle cx="296" cy="144" r="17" fill="#ffc857"/></g>
<path d="M48 154h304l-10 54H58z" fill="#c98a5b"/><path d="M52 172h296M56 190h288" stroke="#8a5a3c" stroke-width="4" opacity=".6"/>`,
  },
  family: {
    backgrounds: [
      ['#dff2f0', '#a4d8d2'],
      ['#ffe9df', '#ffc4ae'],
    ],
    drawing: `<path d="M0 178c110-30 260-30 400 0v47H0z" fill="#7ec4a4"/><circle cx="340" cy="48" r="26" fill="#ffd166"/>
<path d="M110 225c0-68 12-96 34-96s34 28 34 96z" fill="#0a7870"/><circle cx="144" cy="104" r="23" fill="#e6b994"/><path d="M121 102c-2-36 48-36 46 0-12-3-19-8-23-13-5 6-12 10-23 13z" fill="#2b2320"/>
<path d="M232 158c-8-76 56-76 48 0z" fill="#6b4a3a"/><path d="M222 225c0-66 12-90 34-90s34 24 34 90z" fill="#ff7a59"/><circle cx="256" cy="112" r="21" fill="#f4c9a8"/><path d="M234 110c0-28 44-28 44 0-12-2-18-7-22-12-4 6-12 10-22 12z" fill="#6b4a3a"/>
<path d="M180 225c0-42 8-57 20-57s20 15 20 57z" fill="#ffc857"/><circle cx="200" cy="152" r="16" fill="#f0c8a6"/><path d="M184 150c0-24 32-24 32 0-8-1-13-5-16-9-3 5-8 8-16 9z" fill="#3b2a26"/>
<g fill="#14211f"><circle cx="137" cy="106" r="2.500"/><circle cx="151" cy="106" r="2.500"/><circle cx="249" cy="114" r="2.500"/><circle cx="263" cy="114" r="2.500"/><circle cx="194" cy="154" r="2"/><circle cx="206" cy="154" r="2"/></g><path d="M138 114q6 5 12 0m100 8q6 5 12 0m-66 38q4 4 8 0" stroke="#14211f" stroke-width="2" fill="none"/>`,
  },
  laboratory: {
    backgrounds: [
      ['#e3ecfb', '#b3c8ee'],
      ['#0f6a66', '#2f9e94'],
    ],
    drawing: `<g fill="none" stroke-width="9"><path d="M120 20c0 40 70 40 70 92s-70 52-70 92" stroke="#0a7870"/><path d="M190 20c0 40-70 40-70 92s70 52 70 92" stroke="#ff7a59"/></g><path d="M134 42h42M126 70h0M130 90h50M130 134h50M134 182h42" stroke="#fff" stroke-width="6"/>
<path d="M250 44h48m-40 0v92a16 16 0 0 0 32 0V44" fill="#fff" stroke="#fff" stroke-width="8" fill-opacity=".5"/><path d="M258 92h32v44a16 16 0 0 1-32 0z" fill="#ffc857"/><path d="M318 76h40m-34 0v76a14 14 0 0 0 28 0V76" fill="#fff" stroke="#fff" stroke-width="7" fill-opacity=".5"/><path d="M324 118h28v34a14 14 0 0 1-28 0z" fill="#ec4c60"/>
<path d="M234 196h144" stroke="#fff" stroke-width="10"/><circle cx="46" cy="60" r="7" fill="#fff"/><circle cx="66" cy="150" r="11" fill="#fff" opacity=".6"/>`,
  },
  gift: {
    backgrounds: [
      ['#ffe9df', '#ffc0a8'],
      ['#e6f0d9', '#bfdc9c'],
    ],
    drawing: `<g fill="#ffd166"><circle cx="64" cy="52" r="7"/><circle cx="340" cy="70" r="9"/></g><path d="M96 120l10 14M318 130l-12 14M60 130l-14 4" stroke="#0a7870" stroke-width="6"/>
<path d="M0 196h400v29H0z" fill="#fff" opacity=".55"/><rect x="128" y="106" width="144" height="92" rx="8" fill="#0a7870"/><rect x="116" y="80" width="168" height="32" rx="8" fill="#0c8f86"/><path d="M188 80h24v118h-24z" fill="#ffc857"/>
<path d="M200 80c-46-6-56-48-26-52 18-2 26 26 26 52 0-26 8-54 26-52 30 4 20 46-26 52z" fill="none" stroke="#ffc857" stroke-width="11"/>`,
  },
  weather: {
    backgrounds: [
      ['#dce9f2', '#a8c3d8'],
      ['#f4e5ef', '#d5aecb'],
    ],
    drawing: `<circle cx="276" cy="66" r="34" fill="#ffd166"/><path d="M212 116a34 34 0 0 1 6-66 46 46 0 0 1 86 4 32 32 0 0 1 2 62z" fill="#fff"/><path d="M228 136l-8 20m32-20-8 20m32-20-8 20" stroke="#42b1cf" stroke-width="7"/>
<path d="M0 192c110-20 270-20 400 0v33H0z" fill="#7ec4a4"/><path d="M64 200c2-50 18-66 40-66s38 16 40 66z" fill="#ff7a59"/><circle cx="104" cy="106" r="24" fill="#f0c8a6"/><path d="M80 104c-2-38 50-38 48 0-12-3-20-8-24-14-5 7-12 11-24 14z" fill="#2b2320"/><path d="M88 112h32v14a16 12 0 0 1-32 0z" fill="#fff"/><path d="M96 104h0m16 0h0" stroke="#14211f" stroke-width="5"/>`,
  },
  phone: {
    backgrounds: [
      ['#dff3f0', '#9fd9d1'],
      ['#ece6fa', '#c9baf0'],
    ],
    drawing: `<circle cx="200" cy="112" r="92" fill="#fff" opacity=".4"/><rect x="146" y="18" width="108" height="190" rx="18" fill="#14211f"/><rect x="154" y="28" width="92" height="170" rx="10" fill="#fff"/>
<rect x="162" y="38" width="76" height="44" rx="8" fill="#ffc4ae"/><path d="M200 72c-16-11-13-22-6-22 3 0 6 2 6 5 0-3 3-5 6-5 7 0 10 11-6 22z" fill="#ec4c60"/><path d="M164 96h60M164 108h40" stroke="#0a7870" stroke-width="6"/><rect x="162" y="122" width="34" height="34" rx="8" fill="#7ad3cb"/><rect x="204" y="122" width="34" height="34" rx="8" fill="#ffd166"/><rect x="162" y="168" width="76" height="18" rx="9" fill="#0a7870"/>
<path d="M280 60h52a10 10 0 0 1 10 10v24a10 10 0 0 1-10 10h-30l-14 14v-14h-8a10 10 0 0 1-10-10V70a10 10 0 0 1 10-10z" fill="#ff7a59"/><path d="M288 76h38M288 88h24" stroke="#fff" stroke-width="5"/>${leaf(60, 176, -70, '#4da383', 1.7)}${leaf(66, 182, -6, '#7ec4a4', 1.2)}`,
  },
}

/**
 * Expects a name without a file extension. In "sleep-2.svg" the second part would be "2.svg",
 * which isn't a number, so the picture would lose its background colors. The result is null if the
 * table has no entry for the key, and the caller has to handle that. The name is used only for
 * choosing and is never written into the markup.
 */
export function drawNewsPicture(name: string): string | null {
  // "sleep" alone counts as "sleep-1". Parts after a second hyphen are ignored, so "sleep-2-large"
  // equals "sleep-2".
  const [key = '', number = '1'] = name.split('-')
  const scene = scenes[key]
  // This has to come before the colors are chosen, because the next step reads
  // `scene.backgrounds`.
  if (!scene) return null
  // Names count from 1 and the array from 0, hence the subtraction. The remainder starts over
  // after the last pair: with two pairs, 1 selects index 0, 2 selects index 1 and 3 selects index
  // 0 again. Numbers that give no valid index, such as 0 (index -1) or text (NaN), fall back to
  // plain white instead of failing.
  const [upper, lower] = scene.backgrounds[(Number(number) - 1) % scene.backgrounds.length] ?? ['#fff', '#fff']
  // Even numbers flip the drawing, since the matrix turns x into 400 - x: the sun at 292 in the
  // scene `sun` moves to 108. The 400 must equal the width of the view box, or the drawing would
  // slide out of the picture. Each scene now has two color pairs, so the second pair always comes
  // mirrored and "sleep-3" looks just like "sleep-1". With a third pair, the numbers 1 to 6 would
  // give six different pictures. Text in a drawing would be reversed as well.
  const mirroring = Number(number) % 2 === 0 ? ' transform="matrix(-1 0 0 1 400 0)"' : ''
  // The view box has the same proportions as the output size, so each unit becomes exactly two
  // pixels and there are no empty margins. Shapes may reach over the edge, such as the circle in
  // `heart` that extends to x 430, and are cut off there. The gradient runs straight down, so it
  // looks the same mirrored and stays outside the flipped group. The rectangle comes first because
  // it would otherwise cover the drawing.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="450" viewBox="0 0 400 225" stroke-linecap="round" stroke-linejoin="round">
  <linearGradient id="g" x2="0" y2="1"><stop stop-color="${upper}"/><stop offset="1" stop-color="${lower}"/></linearGradient>
  <rect width="400" height="225" fill="url(#g)"/><g${mirroring}>${scene.drawing}</g>
</svg>`
}
