/**
 * Builds a portrait of a person as an SVG string, from a small table of colours per person. The
 * name is looked up once; an unknown name gives null, and a known one fills a fixed 240 × 240
 * template. What differs between two portraits is the colours and whether the optional long hair
 * is drawn, so the shapes themselves live only in the template.
 */
interface Looks {
  readonly background: string
  readonly skin: string
  readonly hair: string
  readonly clothes: string
  readonly isLong?: boolean
}

const people: Readonly<Record<string, Looks>> = {
  napat: { background: '#cfe8f5', skin: '#e8b48f', hair: '#2b2320', clothes: '#0b8a82' },
  ploypailin: { background: '#ffe0d6', skin: '#f4c9a8', hair: '#3b2a25', clothes: '#ff7a59', isLong: true },
  pimchanok: { background: '#d5efeb', skin: '#f0c8a6', hair: '#2e2522', clothes: '#5bb0a9', isLong: true },
  siriporn: { background: '#e6e0f8', skin: '#efc09a', hair: '#54443d', clothes: '#5b6fd6', isLong: true },
}

export function drawPortrait(name: string): string | null {
  const looks = people[name]
  if (!looks) return null
  const { background, skin, hair, clothes, isLong } = looks
  // Later elements cover earlier ones: long hair comes before the clothes and skin so that it
  // hangs behind them, while the fringe comes after the head.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 240 240">
  <rect width="240" height="240" fill="${background}"/>
  ${isLong ? `<rect x="66" y="52" width="108" height="140" rx="50" fill="${hair}"/>` : ''}
  <path d="M40 240c4-48 38-60 80-60s76 12 80 60z" fill="${clothes}"/>
  <rect x="104" y="138" width="32" height="54" rx="16" fill="${skin}"/>
  <circle cx="120" cy="108" r="46" fill="${skin}"/>
  <path d="M72 108c-6-62 102-62 96 0-22-8-38-20-48-30-10 14-26 24-48 30z" fill="${hair}"/>
  <path d="M104 124c8 10 24 10 32 0" fill="none" stroke="#14211f" stroke-width="5" stroke-linecap="round"/>
  <circle cx="104" cy="108" r="4" fill="#14211f"/><circle cx="136" cy="108" r="4" fill="#14211f"/>
</svg>`
}
