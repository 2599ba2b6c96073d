/*
 * Builds the SVG of a box as a string: a lid, a gradient body and a colored band with the kit's
 * name on it. The flag picks only colors and name, and `lettering` turns the name into markup.
 */
import { lettering } from './lettering'

export function drawKitPackage(isPremium: boolean): string {
  // The order matters: backdrop, gradient start, gradient end and lid, then band.
  const [light, background, dark, band] = isPremium
    ? ['#FFF6DC', '#E9C35C', '#B98A22', '#7A5410']
    : ['#E3F3F0', '#2BA79C', '#0A827A', '#07665F']
  const name = isPremium ? 'PREMIUM' : 'STANDARD'
  // The band spans y 168 to 210, so the baseline at 194 keeps the name inside it.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="480" viewBox="0 0 240 240">
  <linearGradient id="lid" x2="1" y2="1"><stop stop-color="${background}"/><stop offset="1" stop-color="${dark}"/></linearGradient>
  <rect width="240" height="240" fill="${light}"/>
  <ellipse cx="120" cy="210" rx="84" ry="8" fill="#14211f" opacity=".12"/>
  <path d="M44 66l20-26h112l20 26z" fill="${dark}"/><path d="M64 40h112l6 8H58z" fill="#fff" opacity=".25"/>
  <rect x="40" y="64" width="160" height="146" rx="8" fill="url(#lid)"/>
  <path d="M40 168h160v34a8 8 0 0 1-8 8H48a8 8 0 0 1-8-8z" fill="${band}"/>
  <g fill="none" stroke="#fff" stroke-linecap="round">
    <path d="M104 78c0 20 32 20 32 40s-32 20-32 40M136 78c0 20-32 20-32 40s32 20 32 40" stroke-width="5"/>
    <path d="M107 86h26M113 98h14M107 110h26M107 126h26M113 138h14M107 150h26" stroke-width="3" opacity=".8"/>
  </g>
  ${lettering(name, { x: 120, y: 194, size: 14, fill: '#fff', isBold: true, isCentered: true, letterSpacing: 3 })}
</svg>`
}
