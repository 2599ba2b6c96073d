/**
 * Draws the small pictures for answers, each made of a background colour and a fragment of SVG in
 * an area of 120 × 120 units. The table is filled when the module loads, and many entries call
 * `face` or `glass` at that moment. These stand further down and work only because function
 * declarations are hoisted; as arrow functions in constants they would not be ready yet.
 * `drawAnswer` then just looks up the finished fragment and wraps it.
 */
const answers: Readonly<Record<string, readonly [background: string, drawing: string]>> = {
  'sound-sleep': [
    '#dfe4f7',
    `${face('M44 62c3 4 9 4 12 0M64 62c3 4 9 4 12 0', 'M52 76c4 4 12 4 16 0')}
    <path d="M88 20h14L88 36h14M76 12h8l-8 9h8" stroke="#5b6fd6" stroke-width="4"/>`,
  ],
  'waking-up': [
    '#dfe4f7',
    `${face('M44 62h12M70 60v4', 'M54 77h12')}
    <path d="M98 14c-10 2-15 10-13 18s11 13 20 9c-9-3-14-16-7-27z" fill="#f5b13d"/>`,
  ],
  awake: [
    '#dfe4f7',
    `${face('M50 60v4M70 60v4', 'M53 79c4-4 10-4 14 0')}
    <circle cx="94" cy="28" r="14" fill="#fff"/><path d="M94 19v9l6 4" stroke="#5b6fd6" stroke-width="4"/>`,
  ],
  tired: [
    '#fff1cf',
    `${face('M44 60h12M64 60h12', 'M54 78c4-3 8-3 12 0')}
    <rect x="80" y="16" width="26" height="15" rx="4" fill="#fff"/><path d="M110 21v5" stroke="#fff" stroke-width="4"/><path d="M86 21v5" stroke="#ff7a59" stroke-width="5"/>`,
  ],
  headache: [
    '#ffe9df',
    `${face('M46 59l9 4-9 4M74 59l-9 4 9 4', 'M53 79c4-4 10-4 14 0')}
    <path d="M32 20l-8-8M60 14V4M88 20l8-8" stroke="#ff7a59" stroke-width="6"/>`,
  ],
  bloated: [
    '#d5efeb',
    `<path d="M36 0c0 22-14 34-14 62s16 46 38 46 38-18 38-46S84 22 84 0z" fill="#f0c8a6"/><path d="M18 92h84v28H18z" fill="#0a7870"/>
    <path d="M60 66c0-6 9-6 9 1 0 10-18 10-18-2 0-15 28-15 28 3 0 8-3 13-8 16" stroke="#ff7a59" stroke-width="5"/>`,
  ],
  stress: [
    '#ffe9df',
    `${face('M50 62v4M70 62v4M43 57l9-4M77 57l-9-4', 'M50 78l5-3 5 3 5-3 5 3')}
    <path d="M44 16c10-14 32-10 28 0s-28 6-20-3 36-6 30 6" stroke="#5b6766" stroke-width="4"/>`,
  ],
  sore: [
    '#d5efeb',
    `<path d="M12 120c0-48 10-62 32-66 8-2 8-10 8-18h16c0 8 0 16 8 18 22 4 32 18 32 66z" fill="#f0c8a6"/><path d="M44 36c-6-36 38-36 32 0-4 10-28 10-32 0z" fill="#2e2522"/>
    <path d="M60 68v44" stroke="#e0ad86" stroke-width="4"/><circle cx="36" cy="76" r="12" fill="#ffb39e"/><circle cx="36" cy="76" r="6" fill="#ff7a59"/><circle cx="78" cy="98" r="12" fill="#ffb39e"/><circle cx="78" cy="98" r="6" fill="#ff7a59"/>`,
  ],
  'few-glasses': ['#dff0fa', glass(60, 62, 1.6)],
  'some-glasses': ['#dff0fa', glass(38, 62, 1.1) + glass(82, 62, 1.1)],
  'many-glasses': ['#dff0fa', glass(36, 38, 0.9) + glass(84, 38, 0.9) + glass(60, 84, 0.9)],
  sugar: [
    '#ffe9df',
    `<path d="M52 18c18 22 28 36 28 50a28 28 0 0 1-56 0c0-14 10-28 28-50z" fill="#ff7a59"/><path d="M38 70c0 9 5 14 13 15" stroke="#fff" stroke-width="5"/>
    <rect x="66" y="70" width="32" height="32" rx="6" fill="#fff"/><path d="M76 80h1M88 84h1M80 92h1" stroke="#bfe0dd" stroke-width="5"/>`,
  ],
  pressure: [
    '#d5efeb',
    `<circle cx="60" cy="60" r="38" fill="#0a7870"/><circle cx="60" cy="60" r="29" fill="#fff"/><path d="M41 70a21 21 0 0 1 19-31" stroke="#7ad3cb" stroke-width="6"/><path d="M72 43a21 21 0 0 1 7 27" stroke="#ff7a59" stroke-width="6"/>
    <path d="M60 62l11-12" stroke="#14211f" stroke-width="5"/><circle cx="60" cy="62" r="5" fill="#14211f"/>`,
  ],
  heart: [
    '#ffe9df',
    `<path d="M60 100C14 70 18 28 40 28c10 0 20 8 20 17 0-9 10-17 20-17 22 0 26 42-20 72z" fill="#ff7a59"/><path d="M20 62h22l8-14 12 28 9-14h29" stroke="#fff" stroke-width="6"/>`,
  ],
  none: ['#eef1f0', face('M50 60v4M70 60v4', 'M51 75c5 6 13 6 18 0')],
}

/**
 * Gives null for an unknown name: the empty array leaves both parts undefined, and the check on
 * `drawing` catches that.
 */
export function drawAnswer(name: string): string | null {
  const [background, drawing] = answers[name] ?? []
  if (!drawing) return null
  // The fragments inherit `fill="none"` and the round line ends from this element. Many of their
  // curves set only a stroke, so without the inherited value they would be filled in black.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120" fill="none" stroke-linecap="round" stroke-linejoin="round">
  <rect width="120" height="120" fill="${background}"/>${drawing}
</svg>`
}

/**
 * Both parameters are path data, drawn as lines over a fixed head centred at (60, 62) with a
 * radius of 30. Features should therefore be placed around x = 60: "M50 60v4M70 60v4" makes two
 * short upright eyes, 10 units to each side. The head and hair come before them, since anything
 * painted later would hide them. Entries append their extras after the face, so those lie on top.
 */
function face(eyes: string, mouth: string): string {
  return `<path d="M28 120c0-16 12-22 32-22s32 6 32 22z" fill="#0a7870"/><path d="M52 84h16v20a8 8 0 0 1-16 0z" fill="#e6b994"/>
    <circle cx="60" cy="62" r="30" fill="#f0c8a6"/><path d="M29 60c-5-46 67-46 62 0-14-5-24-12-31-20-7 8-17 15-31 20z" fill="#2e2522"/>
    <path d="${eyes}" stroke="#14211f" stroke-width="4"/><path d="${mouth}" stroke="#c2410c" stroke-width="4"/>`
}

/**
 * The glass is drawn around the origin, from -18 to 18 across and -24 to 24 down, so `x` and `y`
 * give its centre and scaling does not shift it. At a size of 1.1, glasses centred at x = 38 and
 * 82 cover 18.2 to 57.8 and 62.2 to 101.8, which leaves a gap of 4.4 between them. Check such gaps
 * when changing a size or a position.
 */
function glass(x: number, y: number, size: number): string {
  return `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-18-24h36l-4 44a5 5 0 0 1-5 4H-9a5 5 0 0 1-5-4z" fill="#fff"/>
    <path d="M-15.500-8c5-4 10 4 16 0s10 0 15 0l-2.500 26a3 3 0 0 1-3 3H-10a3 3 0 0 1-3-3z" fill="#5fb4e0"/></g>`
}
