/**
 * Draws the pictures for care cards from a fixed set of scenes, each a background color and SVG
 * elements in an area of 120 × 140 units. A request picks a scene by its name, and the wrapper
 * adds the canvas and the background. Within a scene, later elements cover earlier ones, so their
 * order matters: the doctor's face has to follow the hair behind it, and the fringe has to follow
 * the face.
 */
const scenes: Readonly<Record<string, readonly [background: string, drawing: string]>> = {
  sachet: [
    '#ffe9df',
    `<g transform="rotate(-10 60 70)"><rect x="34" y="26" width="52" height="90" rx="8" fill="#fff"/><path d="M34 40h52" stroke="#ffb39e" stroke-width="3" stroke-dasharray="5 5"/>
    <rect x="44" y="56" width="14" height="26" rx="7" fill="#ff7a59"/><circle cx="71" cy="66" r="8" fill="#0a7870"/><circle cx="70" cy="92" r="9" fill="#f5b13d"/><rect x="44" y="90" width="16" height="10" rx="5" fill="#7ad3cb"/></g>`,
  ],
  bill: [
    '#ffe9df',
    `<path d="M34 26h52v92l-9-7-9 7-8-7-8 7-9-7-9 7z" fill="#fff"/><path d="M44 44h32M44 56h32M44 68h18" stroke="#dce3e1" stroke-width="5"/>
    <circle cx="80" cy="92" r="20" fill="#ff7a59"/><path d="M80 80v24M74 85h8a4.500 4.500 0 0 1 0 9h-8 9a4.500 4.500 0 0 1 0 9h-9V85" fill="none" stroke="#fff" stroke-width="3.500"/>`,
  ],
  house: [
    '#d5efeb',
    `<path d="M28 72l32-28 32 28v42H28z" fill="#fff"/><path d="M20 76l40-36 40 36" fill="none" stroke="#0a7870" stroke-width="8"/><path d="M52 114V88h16v26z" fill="#7ad3cb"/>
    <path d="M84 20c9 0 15 7 15 15 0 10-15 23-15 23S69 45 69 35c0-8 6-15 15-15z" fill="#ff7a59"/><circle cx="84" cy="35" r="5.500" fill="#fff"/>`,
  ],
  doctor: [
    '#d5efeb',
    `<path d="M18 140c2-34 18-42 42-42s40 8 42 42z" fill="#0a7870"/><path d="M48 98h24L60 118z" fill="#fff"/><rect x="34" y="36" width="52" height="62" rx="24" fill="#2e2522"/>
    <rect x="53" y="82" width="14" height="26" rx="7" fill="#e6b994"/><circle cx="60" cy="66" r="22" fill="#f0c8a6"/><path d="M37 64c-4-32 50-32 46 0-11-4-18-9-23-14-5 6-12 11-23 14z" fill="#2e2522"/>
    <circle cx="52" cy="67" r="2.500" fill="#14211f"/><circle cx="68" cy="67" r="2.500" fill="#14211f"/><path d="M52 75c4 5 12 5 16 0" fill="none" stroke="#14211f" stroke-width="2.500"/>
    <path d="M40 102c-3 14 2 22 9 22s9-7 8-14M82 102c1 9 1 13-1 17" fill="none" stroke="#bfe0dd" stroke-width="4"/><circle cx="80" cy="123" r="5" fill="#ff7a59"/>`,
  ],
  box: [
    '#fff1cf',
    `<path d="M24 64h72v48a6 6 0 0 1-6 6H30a6 6 0 0 1-6-6z" fill="#7ad3cb"/><path d="M24 64l12-20h48l12 20z" fill="#0a7870"/><path d="M54 44h12l3 20v18H51V64z" fill="#fff"/>
    <path d="M60 26c-7-5-4-13 0-16 4 3 7 11 0 16zM34 32c-7-1-9-8-7-12 5 0 10 5 7 12zM86 32c7-1 9-8 7-12-5 0-10 5-7 12z" fill="#ff7a59"/>`,
  ],
  walk: [
    '#fff1cf',
    `<circle cx="88" cy="36" r="16" fill="#f5b13d"/><path d="M0 112c30-18 88-18 120-4v32H0z" fill="#7ad3cb"/><path d="M20 112V84m0 8c-12-2-12-24 0-30 12 6 12 28 0 30z" fill="#0a7870" stroke="#0a7870" stroke-width="3"/>
    <circle cx="62" cy="48" r="9" fill="#e6b994"/><path d="M60 62v24M60 66l-13 12M61 66l13 10M60 86l-12 26M60 86l10 12 2 16" fill="none" stroke="#ff7a59" stroke-width="8"/>`,
  ],
}

/**
 * Expects the name without a file extension, such as "house". A new scene needs only an entry in
 * `scenes`, drawn to the same area.
 */
export function drawCareCardPicture(name: string): string | null {
  // An unknown name falls back to an empty list, which leaves both values undefined and leads to
  // null below.
  const [background, drawing] = scenes[name] ?? []
  if (!drawing) return null
  // Three pixels per unit: 120 × 140 becomes 360 × 420. The round line ends and joins are set here
  // once and inherited by the scenes, whose strokes would otherwise end flat and meet in sharp
  // corners.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="360" height="420" viewBox="0 0 120 140" stroke-linecap="round" stroke-linejoin="round">
  <rect width="120" height="140" fill="${background}"/>${drawing}
</svg>`
}
