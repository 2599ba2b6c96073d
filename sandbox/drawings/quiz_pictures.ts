/**
 * Draws the round pictures of the quiz, one motif for each name, on a shared pale disc. The motifs
 * are bare SVG elements in an area of 120 × 120 units, and `drawQuizPicture` adds the disc and the
 * outer element around the one it finds. Within a motif the order of elements matters, as later
 * ones cover earlier ones: the white stroke of the pulse in `goals` has to follow the heart it
 * crosses.
 */
const motifs: Readonly<Record<string, string>> = {
  welcome: `
    <path d="M24 34h60a12 12 0 0 1 12 12v26a12 12 0 0 1-12 12H54L40 98V84H24A12 12 0 0 1 12 72V46a12 12 0 0 1 12-12z" fill="#0a7870"/>
    <path d="M54 76C34 62 37 48 46 48c4 0 8 3 8 6 0-3 4-6 8-6 9 0 12 14-8 28z" fill="#ff7a59"/>
    <circle cx="98" cy="30" r="8" fill="#ffd2c5"/><circle cx="110" cy="46" r="4" fill="#ff7a59"/>`,
  name: `
    <rect x="22" y="34" width="76" height="56" rx="12" fill="#fff"/>
    <path d="M22 52V46a12 12 0 0 1 12-12h52a12 12 0 0 1 12 12v6z" fill="#ff7a59"/>
    <path d="M48 43h24" stroke="#fff" stroke-width="4"/>
    <path d="M34 72c6-12 10 8 16-2s10 8 16-2 8 6 20 0" fill="none" stroke="#0a7870" stroke-width="4"/>
    <path d="M60 34V18" stroke="#0a7870" stroke-width="4"/><circle cx="60" cy="18" r="5" fill="#0a7870"/>`,
  greeting: `
    <g stroke="#f5b13d" stroke-width="6"><path d="M60 14v8M60 98v8M14 60h8M98 60h8M28 28l5 5M87 87l5 5M28 92l5-5M87 33l5-5"/></g>
    <circle cx="60" cy="60" r="28" fill="#f5b13d"/>
    <circle cx="51" cy="55" r="3.500" fill="#14211f"/><circle cx="69" cy="55" r="3.500" fill="#14211f"/>
    <path d="M48 65c5 9 19 9 24 0" fill="none" stroke="#14211f" stroke-width="4"/>`,
  gender: `
    <path d="M18 94c2-24 12-30 24-30s22 6 24 30z" fill="#0a7870"/><circle cx="42" cy="46" r="14" fill="#e8b48f"/>
    <path d="M28 46c-2-20 30-20 28 0-10-2-14-6-16-9-2 4-6 7-12 9z" fill="#2b2320"/>
    <path d="M60 94c2-24 10-30 21-30s20 6 22 30z" fill="#ff7a59"/><rect x="65" y="32" width="32" height="38" rx="15" fill="#6b4a3a"/>
    <circle cx="81" cy="48" r="12" fill="#f4c9a8"/><path d="M68 46c0-16 26-16 26 0-8-1-11-4-13-7-2 3-6 6-13 7z" fill="#6b4a3a"/>`,
  birthday: `
    <path d="M24 94V68a8 8 0 0 1 8-8h56a8 8 0 0 1 8 8v26z" fill="#ff7a59"/>
    <path d="M24 72c6 10 12 10 18 0 6 10 12 10 18 0 6 10 12 10 18 0 6 10 12 10 18 0V68a8 8 0 0 0-8-8H32a8 8 0 0 0-8 8z" fill="#fff"/>
    <path d="M60 60V42" stroke="#0a7870" stroke-width="6"/><path d="M60 36c-8-6-2-12 0-18 2 6 8 12 0 18z" fill="#f5b13d"/>
    <path d="M16 94h88" stroke="#0a7870" stroke-width="6"/>`,
  goals: `
    <path d="M60 96C18 68 22 32 42 32c9 0 18 7 18 15 0-8 9-15 18-15 20 0 24 36-18 64z" fill="#ff7a59"/>
    <path d="M24 60h20l7-12 11 24 8-12h26" fill="none" stroke="#fff" stroke-width="5"/>
    <path d="M92 34c0-12 8-18 18-18 0 12-6 20-18 18z" fill="#0a7870"/>`,
  order: `
    <path d="M20 70h26v26H20z" fill="#7ad3cb"/><path d="M74 78h26v18H74z" fill="#ffb39e"/><path d="M46 52h28v44H46z" fill="#0a7870"/>
    <path d="M60 14l6 12 13 2-9 9 2 13-12-6-12 6 2-13-9-9 13-2z" fill="#f5b13d"/>
    <path d="M57 68l4-3v18" fill="none" stroke="#fff" stroke-width="4"/>`,
  sleep: `
    <path d="M66 20C42 22 26 40 28 62c2 22 20 36 40 34 14-1 24-8 30-18-20 4-38-8-42-26-2-12 2-24 10-32z" fill="#5b6fd6"/>
    <path d="M82 26l3 7 7 1-5 5 1 7-6-3-6 3 1-7-5-5 7-1z" fill="#f5b13d"/><circle cx="98" cy="56" r="4" fill="#f5b13d"/>
    <circle cx="72" cy="58" r="3" fill="#f5b13d"/>`,
  exercise: `
    <g transform="rotate(-24 60 60)"><path d="M34 60h52" stroke="#14211f" stroke-width="8"/>
    <rect x="26" y="38" width="14" height="44" rx="6" fill="#ff7a59"/><rect x="80" y="38" width="14" height="44" rx="6" fill="#ff7a59"/>
    <rect x="14" y="46" width="12" height="28" rx="5" fill="#0a7870"/><rect x="94" y="46" width="12" height="28" rx="5" fill="#0a7870"/></g>`,
  email: `
    <rect x="18" y="36" width="84" height="56" rx="10" fill="#0a7870"/><path d="M30 28h60v42L60 84 30 70z" fill="#fff"/>
    <path d="M60 66c-16-11-13-22-6-22 3 0 6 2 6 5 0-3 3-5 6-5 7 0 10 11-6 22z" fill="#ff7a59"/>
    <path d="M18 52l42 26 42-26v30a10 10 0 0 1-10 10H28a10 10 0 0 1-10-10z" fill="#2f9e94"/>`,
  question: `
    <path d="M28 30h64a12 12 0 0 1 12 12v24a12 12 0 0 1-12 12H76l-16 16V78H28a12 12 0 0 1-12-12V42a12 12 0 0 1 12-12z" fill="#0a7870"/>
    <path d="M51 46c2-10 20-8 18 3-1 6-9 6-9 12" fill="none" stroke="#fff" stroke-width="5"/><circle cx="60" cy="69" r="3" fill="#fff"/>`,
}

/**
 * Returns a picture for an unknown name too, so callers have no null to handle. The price is that
 * a misspelt name goes unnoticed and shows the question mark.
 */
export function drawQuizPicture(name: string): string {
  // The `question` entry must stay in the table. Its type accepts any string as a key, so the
  // compiler would not report a missing entry, and the word "undefined" would end up in the SVG.
  const motif = motifs[name] ?? motifs.question
  // The round line ends and joins are set here for the motifs to inherit, but no fill is. SVG
  // fills shapes in black by default, so a curve that should be only a line needs its own
  // `fill="none"`, as the smile in `greeting` has. Straight strokes can go without it because they
  // enclose no area. The disc comes first and has a radius of 58 in an area 120 wide, which leaves
  // 2 units free around it.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120" stroke-linecap="round" stroke-linejoin="round">
  <circle cx="60" cy="60" r="58" fill="#e3f3f0"/>${motif}
</svg>`
}
