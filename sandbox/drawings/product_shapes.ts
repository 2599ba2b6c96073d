/*
 * Draws the products as fragments of SVG, without an outer svg element, so that callers can place
 * and scale them inside a drawing of their own. Each drawer takes a colour and a text and returns
 * markup. Small helpers supply the repeated parts: the fill attribute, a pale highlight and the
 * lines of text. The plain box and the helix are built separately because several entries of the
 * table combine them.
 */
import { lettering } from './lettering'

/* Draws products in an area of 240 × 240 units. The bottom edge of each product is at y = 210. */

const fill = (color: string): string => `fill="${color}"`
/**
 * Lays white at 22% over the colour beneath, so one highlight suits any product colour. It must
 * come after the body it lightens.
 */
const light = (path: string): string => `<path d="${path}" fill="#fff" opacity=".22"/>`

/**
 * Splits the text at line breaks and gives each line its own lettering call, because the position
 * has to be worked out per line. `y` belongs to the first line, and each later one is 1.15 × size
 * lower: size 18 from y = 140 puts the second line at 160.7. An empty text still makes one call,
 * with an empty line.
 */
function words(text: string, x: number, y: number, size: number, color = '#fff'): string {
  return text
    .split('\n')
    .map((line, index) =>
      lettering(line, { x, y: y + index * size * 1.15, size, fill: color, isBold: true, isCentered: true }),
    )
    .join('')
}

/**
 * The shared signature lets a caller pick a drawer by key and pass both values without knowing
 * which one it got. A drawer that shows no text just leaves the second parameter out.
 */
type Shape = (color: string, text: string) => string

/**
 * Has white strokes and no ground of its own, so it must be painted over a coloured body. It spans
 * y = 84 to 156, which leaves room for the text that `box` writes at y = 190.
 */
const helix = `<g fill="none" stroke="#fff" stroke-linecap="round"><path d="M106 84c0 18 28 18 28 36s-28 18-28 36M134 84c0 18-28 18-28 36s28 18 28 36" stroke-width="5"/>
<path d="M109 91h22M114 102h12M109 113h22M109 127h22M114 138h12M109 149h22" stroke-width="3" opacity=".75"/></g>`

/**
 * The lid is painted twice with the same path: first in the product colour, then in black at 18%,
 * which gives a darker shade of any colour without computing one.
 */
const box: Shape = (
  color,
  text,
) => `<path d="M46 70l18-24h112l18 24z" ${fill(color)}/><path d="M46 70l18-24h112l18 24z" fill="#000" opacity=".18"/>
<rect x="42" y="68" width="156" height="142" rx="8" ${fill(color)}/>${light('M42 76a8 8 0 0 1 8-8h40L60 210H50a8 8 0 0 1-8-8z')}${words(text, 120, 190, 15)}`

/**
 * `satisfies` checks each entry against `Shape` but keeps the exact keys, so other code can derive
 * the list of valid shape names from this object. An annotation with `Record<string, Shape>` would
 * lose them.
 */
export const shapes = {
  kit: (color, text) => box(color, text) + helix,
  // Here `box(...)` is the constant above, not this entry. It gets an empty text because the words
  // go in the white circle instead, in the product colour so that they show on white.
  box: (color, text) =>
    `${box(color, '')}<circle cx="120" cy="138" r="46" fill="#fff" opacity=".92"/>${words(text, 120, 136, 17, color)}`,
  // The front box comes last so that it covers the other two, and it alone carries the text.
  // Scaling moves the bottom edge: 34 + 210 × .72 = 185.2 for the rear boxes and 60 + 210 × .72 =
  // 211.2 for the front one, so the rear ones seem to stand further back.
  kits: (color, text) =>
    `<g transform="translate(-22 34) scale(.72)">${box(color, '')}${helix}</g><g transform="translate(88 34) scale(.72)">${box(color, '')}${helix}</g>
<g transform="translate(32 60) scale(.72)">${box(color, text)}${helix}</g>`,
  // The white band runs from y = 108 to 182. One line sits at 151; with a line break the first
  // line moves up to 140 and the second lands at 160.7, which keeps the pair about the middle of
  // the band.
  jar: (
    color,
    text,
  ) => `<rect x="76" y="52" width="88" height="30" rx="6" fill="#f5f1ea"/><path d="M84 52v30M96 52v30M108 52v30M120 52v30M132 52v30M144 52v30M156 52v30" stroke="#d9d2c5" stroke-width="2"/>
<rect x="66" y="80" width="108" height="130" rx="18" ${fill(color)}/><rect x="66" y="108" width="108" height="74" fill="#fff"/>
${words(text, 120, text.includes('\n') ? 140 : 151, 18, color)}${light('M76 90h14v110H76z')}`,
  dropper: (
    color,
    text,
  ) => `<path d="M108 34c0-16 24-16 24 0v26h-24z" fill="#2b3a38"/><rect x="102" y="58" width="36" height="18" rx="4" fill="#2b3a38"/>
<path d="M106 76h28v10c26 6 34 18 34 36v76a12 12 0 0 1-12 12H84a12 12 0 0 1-12-12v-76c0-18 8-30 34-36z" ${fill(color)}/>
<rect x="82" y="126" width="76" height="58" rx="4" fill="#fff" opacity=".92"/>${words(text, 120, 152, 15, '#14211f')}${light('M82 112c2-10 8-16 16-20v26H82z')}`,
  tube: (
    color,
    text,
  ) => `<path d="M74 30h92l-12 148H86z" ${fill(color)}/><path d="M74 30h92v10H74z" fill="#000" opacity=".12"/><rect x="84" y="178" width="72" height="32" rx="6" fill="#fff"/>
<path d="M84 188h72" stroke="#dce3e1" stroke-width="2"/>${words(text, 120, 92, 17)}${light('M80 44h16l8 128H92z')}`,
  cream: (
    color,
    text,
  ) => `<rect x="52" y="108" width="136" height="38" rx="10" fill="#f5f1ea"/><rect x="58" y="140" width="124" height="70" rx="16" ${fill(color)}/>
${words(text, 120, 182, 17)}${light('M66 148h18v52H74a8 8 0 0 1-8-8z')}`,
  spray: (
    color,
    text,
  ) => `<path d="M96 40h46v16h-14v16h-20V58H96z" fill="#2b3a38"/><rect x="86" y="72" width="68" height="138" rx="18" ${fill(color)}/>
<rect x="86" y="112" width="68" height="64" fill="#fff" opacity=".92"/>${words(text, 120, 142, 14, '#14211f')}${light('M94 84h10v118H94z')}`,
  // Text of two lines starts 10 units higher, at 126 and then 144.4, so that it stays balanced
  // within the circle around y = 130.
  pouch: (
    color,
    text,
  ) => `<path d="M62 44h116l8 158a8 8 0 0 1-8 8H62a8 8 0 0 1-8-8z" ${fill(color)}/><path d="M62 44h116l1 18H61z" fill="#000" opacity=".16"/>
<path d="M64 70h112" stroke="#fff" stroke-width="2" stroke-dasharray="5 5" opacity=".6"/><circle cx="120" cy="130" r="42" fill="#fff" opacity=".92"/>
${words(text, 120, text.includes('\n') ? 126 : 136, 16, color)}${light('M68 66h16l-2 140H62z')}`,
  // The text plays the part of the reading on the dark display, hence its light colour. Only one
  // line fits: the display ends at y = 150, and a second line would be at 162.4.
  scale: (
    color,
    text,
  ) => `<path d="M44 118h152l24 74H20z" ${fill(color)}/><path d="M20 192h200v10a8 8 0 0 1-8 8H28a8 8 0 0 1-8-8z" fill="#000" opacity=".25"/>
<rect x="90" y="126" width="60" height="24" rx="6" fill="#14211f"/>${words(text, 120, 144, 16, '#7ff0e2')}<path d="M66 160l-8 24M174 160l8 24" stroke="#fff" stroke-width="6" opacity=".5" stroke-linecap="round"/>`,
  roll: (
    color,
    text,
  ) => `<rect x="60" y="46" width="120" height="150" rx="10" ${fill(color)}/><ellipse cx="120" cy="192" rx="60" ry="18" ${fill(color)}/><ellipse cx="120" cy="50" rx="60" ry="20" fill="#fff" opacity=".35"/>
<path d="M76 50c0-18 88-18 88 0s-70 16-70 2 52-12 52 0-30 8-30 0" fill="none" stroke="#14211f" stroke-width="3" opacity=".5"/>
<path d="M60 96h120v16H60zM60 150h120v16H60z" fill="#14211f" opacity=".65"/>${words(text, 120, 138, 15)}`,
  // The colour goes to the outermost band only; the three inside it have fixed colours.
  bands: (
    color,
  ) => `<g fill="none" stroke-width="14" stroke-linejoin="round"><ellipse cx="120" cy="130" rx="78" ry="72" stroke="${color}"/>
<ellipse cx="120" cy="138" rx="62" ry="58" stroke="#f5b13d"/><ellipse cx="120" cy="146" rx="46" ry="44" stroke="#5b6fd6"/><ellipse cx="120" cy="154" rx="30" ry="30" stroke="#ff7a59"/></g>`,
  bottle: (
    color,
    text,
  ) => `<rect x="98" y="26" width="44" height="26" rx="8" fill="#2b3a38"/><path d="M98 52h44c0 18 18 20 18 40v104a14 14 0 0 1-14 14H94a14 14 0 0 1-14-14V92c0-20 18-22 18-40z" ${fill(color)}/>
${words(text, 120, 146, 15)}${light('M88 96c0-10 6-14 10-20v130H94a6 6 0 0 1-6-6z')}`,
  ring: (
    color,
  ) => `<ellipse cx="120" cy="136" rx="70" ry="72" fill="none" stroke="${color}" stroke-width="24"/><ellipse cx="120" cy="136" rx="58" ry="60" fill="none" stroke="#000" stroke-width="3" opacity=".3"/>
<path d="M64 106a66 68 0 0 1 46-38" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".55"/><circle cx="120" cy="196" r="4" fill="#7ff0e2"/>`,
  // The envelope behind and the card in front turn in opposite directions, so both stay visible.
  // The text is centred on x = 98, halfway between the left edge of the card at 46 and the upright
  // ribbon at 150.
  card: (
    color,
    text,
  ) => `<g transform="rotate(-7 120 140)"><rect x="34" y="78" width="172" height="112" rx="10" fill="#0a7870"/><path d="M34 84l86 62 86-62" fill="none" stroke="#fff" stroke-width="3" opacity=".5"/></g>
<g transform="rotate(5 120 120)"><rect x="46" y="58" width="148" height="92" rx="10" ${fill(color)}/><path d="M150 58v92M46 98h148" stroke="#fff" stroke-width="7" opacity=".7"/>${words(text, 98, 136, 17)}</g>`,
} satisfies Record<string, Shape>
