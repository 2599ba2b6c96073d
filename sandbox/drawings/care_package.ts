/*
 * Draws the pictures and icons for care packages as SVG text. Small builders return fragments (a
 * box, a sachet, a leaf, a backdrop), and the larger scenes place these with transforms before one
 * wrapper adds the root element. A picture name is first looked up among the composed scenes and
 * otherwise taken as the tier of a single box. Several builders are constants declared below their
 * users, which works because they run only on request, after the module has loaded.
 */
import { lettering } from './lettering'

/**
 * The light color fills the start of the box's gradient and edges the sachets; the dark one ends
 * the gradient and colors the lid.
 */
const colors: Readonly<Record<string, readonly [light: string, dark: string]>> = {
  standard: ['#7FD3C8', '#2F9E94'],
  silver: ['#D9DEE6', '#8C97A8'],
  gold: ['#F6D67A', '#C08A1E'],
}

/**
 * Never returns null, unlike `drawCareIcon`: "care-gold" becomes the tier "gold", and a tier
 * without colors gets a gray box. The composed scenes ignore the argument.
 */
export function drawCarePicture(name: string): string {
  return (scenes[name] ?? drawCarePackage)(name.replace('care-', ''))
}

/**
 * An icon is a single path in an area of 48 × 48 units, drawn as an outline over a pale disc.
 * Unknown names give null.
 */
export function drawCareIcon(name: string): string | null {
  const lines = icons[name]
  if (!lines) return null
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48" fill="none" stroke="#0a7870" stroke-width="3" stroke-linecap="round" stroke-linejoin="round">
  <circle cx="24" cy="24" r="24" fill="#e3f3f0" stroke="none"/><path d="${lines}"/>
</svg>`
}

/**
 * Has to stay above `icons`, which reads it while the module loads. Two icons share it.
 */
const camera = 'M11 17h17v14H11zM28 22l9-4v12l-9-4'
const icons: Readonly<Record<string, string>> = {
  blend: 'M15 25l10-10a5.700 5.700 0 0 1 8 8L23 33a5.700 5.700 0 0 1-8-8zM20 20l8 8',
  delivery: 'M10 16h17v15H10zM27 21h6l5 5v5H27M14 34h4M31 34h4',
  doctor: camera,
  dna: 'M17 10c0 14 14 14 14 28M31 10c0 14-14 14-14 28M19 15h10M19 33h10',
  zoom: camera,
}

/**
 * Both language versions of the cover lead to the same drawing, because it contains no text other
 * than the lettering on the box.
 */
const scenes: Readonly<Record<string, () => string>> = {
  'care-all-packages': drawAllPackages,
  'care-quiz-dna-package': drawDnaPackage,
  'care-cover-en': drawCover,
  'care-cover-th': drawCover,
}

function drawCarePackage(tier: string): string {
  return picture(360, 360, box(tier))
}

/**
 * Fills an area of 360 × 360 units. The tier is also the id of the gradient, so a picture may
 * contain several boxes only if their tiers differ; otherwise they would share an id.
 */
function box(tier: string): string {
  const [light, dark] = colors[tier] ?? ['#E5E5EA', '#AEAEB2']
  // Fans the sachets out around the point (180, 300) inside the box, and lowers every second one
  // by 10 units.
  const sachets = [-22, -9, 5, 18].map(
    (degrees, index) =>
      `<g transform="translate(0 ${(index % 2) * 10}) rotate(${degrees} 180 300)">${sachet(light)}</g>`,
  )
  // The sachets come before the lid and the front, which hide their lower ends.
  return `<linearGradient id="${tier}" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>
  <ellipse cx="180" cy="334" rx="130" ry="14" fill="#14211f" opacity=".1"/>
  ${sachets.join('')}
  <path d="M74 160h212l14 24H60z" fill="${dark}"/>
  <rect x="60" y="182" width="240" height="150" rx="10" fill="url(#${tier})"/>
  <rect x="92" y="206" width="176" height="102" rx="10" fill="#fff" opacity=".92"/>
  <path d="M180 222c14 8 14 22 0 32c-14-10-14-24 0-32z" fill="#ff7a59"/><path d="M180 250v-14" stroke="#fff" stroke-width="3" stroke-linecap="round"/>
  ${lettering('CARE', { x: 180, y: 284, size: 24, fill: '#0b6e69', isBold: true, isCentered: true })}`
}

/**
 * Centered on x = 180, like the box, so that the rotation in `box` fans it out evenly.
 */
const sachet = (edge: string): string => `
  <rect x="150" y="40" width="60" height="150" rx="8" fill="#fff" stroke="${edge}" stroke-width="3"/>
  <path d="M150 62h60" stroke="${edge}" stroke-width="3" stroke-dasharray="5 4"/>
  <circle cx="172" cy="96" r="8" fill="#ff7a59"/><circle cx="190" cy="108" r="8" fill="#0b8a82"/>`

/**
 * The gold box comes last because it overlaps both others. At scale .8 the smaller boxes end at
 * 332 × .8 + 120 = 386, close to the gold one's 332 + 56 = 388, so the three seem to stand on one
 * floor.
 */
function drawAllPackages(): string {
  return picture(
    840,
    440,
    `${background(840, 440)}
    ${leaf(60, 150, -30)}${leaf(770, 120, 40)}${leaf(716, 60, 10)}
    <g transform="translate(70 120) scale(.8)">${box('standard')}</g>
    <g transform="translate(482 120) scale(.8)">${box('silver')}</g>
    <g transform="translate(238 56)">${box('gold')}</g>`,
  )
}

/**
 * The tray at the end covers the lower part of the tilted tube, so it has to stay after it.
 */
function drawDnaPackage(): string {
  return picture(
    800,
    560,
    `${background(800, 560)}
    ${leaf(90, 150, -30)}${leaf(700, 130, 30)}
    <g transform="translate(330 120) scale(1.1)">${box('standard')}</g>
    <ellipse cx="232" cy="487" rx="150" ry="14" fill="#14211f" opacity=".1"/>
    <g transform="rotate(-12 230 250)">
      <rect x="190" y="130" width="84" height="300" rx="42" fill="#fff" stroke="#a9dad4" stroke-width="6"/>
      <path d="M193 260h78v130a39 39 0 0 1-78 0z" fill="#c8ebe6"/>
      <path d="M212 290c0 26 40 26 40 52s-40 26-40 52M252 290c0 26-40 26-40 52s40 26 40 52" fill="none" stroke="#0b8a82" stroke-width="6" stroke-linecap="round"/>
      <path d="M214 304h36M214 380h36" stroke="#ff7a59" stroke-width="6" stroke-linecap="round"/>
      <rect x="180" y="96" width="104" height="62" rx="14" fill="#ff7a59"/>
    </g>
    <path d="M120 420h230l-16 66H136z" fill="#0a827a"/><path d="M120 420h230l-4 16H124z" fill="#07665f"/>`,
  )
}

/**
 * The table starts at y = 740, and the objects are placed to rest on it: the bottom of the box is
 * at 332 × 1.34 + 304 = 749. Transforms apply from right to left, so the sachet is shifted,
 * enlarged, turned and only then moved; its center lands near (726, 760).
 */
function drawCover(): string {
  return picture(
    840,
    840,
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#d5efeb"/><stop offset="1" stop-color="#fff3ec"/></linearGradient>
    <rect width="840" height="840" fill="url(#sky)"/>
    <circle cx="600" cy="440" r="170" fill="#ffd9a8" opacity=".55"/><circle cx="600" cy="440" r="118" fill="#ffc27a"/>
    ${leaf(70, 400, -34)}${leaf(780, 380, 36)}
    <path d="M0 740h840v100H0z" fill="#f7d9c6"/><path d="M0 740h840v14H0z" fill="#efc4aa"/>
    <g transform="translate(36 304) scale(1.34)">${box('standard')}</g>
    <g transform="translate(-180 -180) scale(1.32)">
      <path d="M500 520h120l-14 176a12 12 0 0 1-12 11h-68a12 12 0 0 1-12-11z" fill="#fff" opacity=".75" stroke="#a9dad4" stroke-width="4"/>
      <path d="M506 580h108l-9 112a8 8 0 0 1-8 7h-74a8 8 0 0 1-8-7z" fill="#bfe6f2" opacity=".85"/>
    </g>
    <g transform="translate(806 604) rotate(76) scale(1.1) translate(-60 -10)">${sachet('#7FD3C8')}</g>`,
  )
}

/**
 * The ellipse is centered on the bottom edge, so only its upper half shows, as a low hill. For a
 * height of 440 it rises 440 × 0.34 = 150 units.
 */
const background = (width: number, height: number): string => `
  <linearGradient id="ground" x2="1" y2="1"><stop stop-color="#d5efeb"/><stop offset="1" stop-color="#ffeade"/></linearGradient>
  <rect width="${width}" height="${height}" fill="url(#ground)"/>
  <ellipse cx="${width / 2}" cy="${height}" rx="${width * 0.62}" ry="${height * 0.34}" fill="#fff" opacity=".6"/>`

/**
 * The origin lies inside the leaf, so `x` and `y` place its middle and the rotation turns it on
 * the spot.
 */
const leaf = (x: number, y: number, degrees: number): string =>
  `<g transform="translate(${x} ${y}) rotate(${degrees})"><path d="M0-46c34 26 34 68 0 96c-34-28-34-70 0-96z" fill="#5bb8ac" opacity=".55"/><path d="M0 44v-60" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".8"/></g>`

const picture = (width: number, height: number, drawing: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`
