// node scripts/draw_icons.mjs: draws all icons, logos and pictures from the SVG files in assets/.
// node scripts/draw_icons.mjs coin: draws only the picture coin.png.
import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { chromium } from '@playwright/test'
import { findChromium } from './lib/chromium.mjs'

const require = createRequire(import.meta.url)
const teal = '#0B6E69'
const coral = '#FF7A59'
const white = '#FFFFFF'

/** The mark is the symbol of the brand. `markWidth` is relative to the width of the icon. */
const icons = [
  { file: 'icon_dna', size: 1024, markWidth: 0.72, background: teal, strand: white, leaf: coral, vein: white },
  { file: 'icon_care', size: 1024, markWidth: 0.72, background: coral, strand: white, leaf: teal, vein: white },
  // Android shows only the middle two thirds of these icons.
  { file: 'foreground_dna', size: 1024, markWidth: 0.5, strand: white, leaf: coral, vein: white },
  { file: 'foreground_care', size: 1024, markWidth: 0.5, strand: white, leaf: teal, vein: white },
  // Android's status bar shows only the outline of this icon, in one color.
  { file: 'notification', size: 96, markWidth: 0.96, strand: white, leaf: 'none', vein: white },
]

/** If `isStacked` is true, the name is below the mark. */
const logos = [
  { file: 'full-logo-color', name: 'Velmor', strand: teal, leaf: coral },
  { file: 'care-logo', name: 'Velmor <span>Care</span>', strand: coral, leaf: teal },
  { file: 'care-logo-full', name: 'Velmor <span>Care</span>', strand: coral, leaf: teal, isStacked: true },
]

const mark = readFileSync(new URL('../assets/brand/mark.svg', import.meta.url), 'utf8')
const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()

const selectedDrawing = process.argv[2]
for (const file of readdirSync(new URL('../assets/drawings/', import.meta.url))) {
  const name = file.replace('.svg', '')
  if (selectedDrawing && selectedDrawing !== name) continue
  const drawing = readFileSync(new URL(`../assets/drawings/${file}`, import.meta.url), 'utf8')
  const [, width, height] = /viewBox="0 0 ([\d.]+) ([\d.]+)"/.exec(drawing).map(Number)
  // Phones have up to three pixels per point, so make the picture three times as large.
  await page.setViewportSize({ width: width * 3, height: height * 3 })
  await page.setContent(`<body style="margin: 0">${drawing}`)
  await page.screenshot({ path: `assets/images/${name}.png`, omitBackground: true })
}
if (selectedDrawing) {
  await browser.close()
  process.exit()
}

for (const { file, size, markWidth, background, strand, leaf, vein } of icons) {
  await page.setViewportSize({ width: size, height: size })
  await page.setContent(`
    <body style="margin: 0; height: 100vh; display: grid; place-items: center; background: ${background ?? 'transparent'}">
      <div style="width: ${markWidth * size}px; --strand: ${strand}; --leaf: ${leaf}; --vein: ${vein}">${mark}</div>`)
  await page.screenshot({ path: `assets/brand/${file}.png`, omitBackground: !background })
}

const font = readFileSync(require.resolve('@expo-google-fonts/questrial/400Regular/Questrial_400Regular.ttf'))
for (const { file, name, strand, leaf, isStacked = false } of logos) {
  await page.setContent(`
    <style>
      @font-face { font-family: Questrial; src: url(data:font/ttf;base64,${font.toString('base64')}) }
      main { display: inline-flex; align-items: center; white-space: nowrap; font: 150px/200px Questrial; color: ${teal} }
      main > svg { width: 200px; margin: 0 4px 0 -24px; --strand: ${strand}; --leaf: ${leaf} }
      span { color: #C2410C }
      ${isStacked ? 'main { flex-direction: column } main > svg { width: 320px; margin: -16px 0 -24px }' : ''}
    </style>
    <main>${mark}<div>${name}</div></main>`)
  await page.evaluate(() => document.fonts.ready)
  await page.locator('main').screenshot({ path: `assets/images/${file}.png`, omitBackground: true })
}
await browser.close()
