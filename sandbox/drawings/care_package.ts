const colours: Readonly<Record<string, readonly [light: string, dark: string]>> = {
  standard: ['#7FD3C8', '#2F9E94'],
  silver: ['#D9DEE6', '#8C97A8'],
  gold: ['#F6D67A', '#C08A1E'],
}

/** The box in which the supplements of a Care package come, with some of its daily sachets. */
export function drawCarePackage(tier: string): string {
  const [light, dark] = colours[tier] ?? ['#E5E5EA', '#AEAEB2']
  const sachets = [-22, -9, 5, 18].map(
    (degrees, index) => `<g transform="rotate(${degrees} 180 300)">
      <rect x="150" y="${40 + (index % 2) * 10}" width="60" height="150" rx="8" fill="#fff" stroke="${light}" stroke-width="3"/>
      <path d="M150 ${62 + (index % 2) * 10}h60" stroke="${light}" stroke-width="3" stroke-dasharray="5 4"/>
      <circle cx="172" cy="${96 + (index % 2) * 10}" r="8" fill="#ff7a59"/><circle cx="190" cy="${108 + (index % 2) * 10}" r="8" fill="#0b8a82"/>
    </g>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" width="360" height="360" viewBox="0 0 360 360">
  <linearGradient id="g" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>
  <ellipse cx="180" cy="334" rx="130" ry="14" fill="#14211f" opacity=".1"/>
  ${sachets.join('')}
  <path d="M74 160h212l14 24H60z" fill="${dark}"/>
  <rect x="60" y="182" width="240" height="150" rx="10" fill="url(#g)"/>
  <rect x="92" y="206" width="176" height="102" rx="10" fill="#fff" opacity=".92"/>
  <path d="M180 222c14 8 14 22 0 32c-14-10-14-24 0-32z" fill="#ff7a59"/><path d="M180 250v-14" stroke="#fff" stroke-width="3" stroke-linecap="round"/>
  <text x="180" y="284" text-anchor="middle" fill="#0b6e69" font-family="sans-serif" font-weight="700" font-size="24">CARE</text>
</svg>`
}
