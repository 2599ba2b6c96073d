// node scripts/draw_readme_picture.mjs: takes screenshots of the app for docs/screens.webp, the picture in README.md.
import { writeFileSync } from 'node:fs'
import { bundleForBrowser } from './lib/build.mjs'
import { findChromium } from './lib/chromium.mjs'
import { prepare } from './lib/prepare.mjs'

const screens = [
  { app: 'dna', email: 'member@velmor.example', tab: 'Reports' },
  { app: 'dna', email: 'member@velmor.example', tab: 'Reports', button: 'Nutrition' },
  { app: 'care', email: 'care@velmor.example', tab: 'Care' },
  { app: 'care', email: 'care@velmor.example', tab: 'Care', button: 'Calendar' },
]

prepare()
const { isGood, log } = await bundleForBrowser()
if (!isGood) throw new Error(log)

// The screens show the date, so always use the same date.
const start = Date.parse('2026-03-10T09:00:00+07:00')
setClock(start)
const { require } = await import('tsx/cjs/api')
const { AppInBrowser, resetSandbox } = require('../e2e/app.ts', import.meta.url)
const { startSandbox } = require('../sandbox/server.ts', import.meta.url)
const { chromium } = require('@playwright/test', import.meta.url)
const sandbox = await startSandbox({ webBuild: 'dist/web' })
const browser = await chromium.launch({ executablePath: findChromium() })

const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  reducedMotion: 'reduce',
}
const screenshots = []
for (const { app: name, email, tab, button } of screens) {
  const page = await browser.newPage({ ...phone, locale: 'en-US', timezoneId: 'Asia/Bangkok' })
  await page.addInitScript(setClock, start)
  resetSandbox(sandbox)
  // Hide the banner above the tabs.
  sandbox.controls.addFaults({ path: '/api/banners', status: 404 })
  const app = new AppInBrowser(page, sandbox)
  await app.signIn(email, name)
  await app.open({ app: name })
  await page.getByRole('tab', { name: tab }).tap()
  if (button) await page.getByRole('button', { name: button }).tap()
  await page.waitForLoadState('networkidle')
  // Wait for the end of the transition between the screens.
  await page.waitForTimeout(1000)
  screenshots.push(await page.screenshot({ animations: 'disabled' }))
  await page.close()
}

const page = await browser.newPage({ viewport: { width: 1752, height: 868 } })
await page.setContent(`
  <style>
    body { margin: 0; display: flex; gap: 32px }
    img { width: 390px; border: 12px solid #14211f; border-radius: 48px }
  </style>
  ${screenshots.map((screenshot) => `<img src="data:image/png;base64,${screenshot.toString('base64')}">`).join('')}`)
const picture = await page.screenshot({ omitBackground: true })
// Playwright can't save WebP files, but the browser can.
const webp = await page.evaluate(async (png) => {
  const image = Object.assign(new Image(), { src: `data:image/png;base64,${png}` })
  await image.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
  canvas.getContext('2d').drawImage(image, 0, 0)
  return canvas.toDataURL('image/webp', 0.85).split(',')[1]
}, picture.toString('base64'))
writeFileSync('docs/screens.webp', Buffer.from(webp, 'base64'))
await browser.close()
await sandbox.close()

function setClock(now) {
  const RealDate = Date
  const offset = now - RealDate.now()
  globalThis.Date = class extends RealDate {
    constructor(...values) {
      super(...(values.length > 0 ? values : [RealDate.now() + offset]))
    }
    static now() {
      return RealDate.now() + offset
    }
  }
}
