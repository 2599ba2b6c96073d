import { readFileSync, writeFileSync } from 'node:fs'
import { chromium, type Page, type TestInfo } from '@playwright/test'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { dishes } from '../sandbox/data/menu_dishes'
import { findChromium } from '../scripts/lib/chromium.mjs'

/** Opens another browser whose camera shows the drawing. The browser closes when the test's `page` closes. */
export async function openBrowserWithCamera(
  drawing: string,
  page: Page,
  testInfo: TestInfo,
  size = { width: 640, height: 480 },
): Promise<Page> {
  const args = await cameraArguments(drawing, page, testInfo.outputPath('film.mjpeg'), size)
  const browser = await chromium.launch({ executablePath: findChromium(), args })
  // Close this browser when the test closes `page`. Otherwise, its camera would slow down the next tests.
  page.on('close', () => void browser.close())
  // Playwright also applies the options from `playwright.config.ts` to this page.
  return browser.newPage({ permissions: ['camera'] })
}

/** Creates a video of the drawing. Returns launch arguments that make the browser use the video as its camera. */
export async function cameraArguments(
  drawing: string,
  page: Page,
  videoFile: string,
  size: { readonly width: number; readonly height: number },
): Promise<string[]> {
  // Without this tag, the mobile browser scales the page, and the video has the wrong size.
  const viewport = '<meta name="viewport" content="width=device-width">'
  await page.setContent(`${viewport}<body style="margin: 0; background: #fff; display: grid; place-items: center; height: 100vh">
    ${drawing}`)
  await page.setViewportSize(size)
  writeFileSync(videoFile, await page.screenshot({ type: 'jpeg', scale: 'css' }))
  return [
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${videoFile}`,
    // The headless browser can't ask the user for access to the camera. This option grants the access.
    '--use-fake-ui-for-media-stream',
  ]
}

export async function drawBarcode(code: string): Promise<string> {
  const core = readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm'))
  prepareZXingModule({ overrides: { wasmBinary: core.buffer as ArrayBuffer } })
  const { svg } = await writeBarcode(code, { format: 'Code128', scale: 4 })
  return svg.slice(svg.indexOf('<svg'))
}

export function drawMenu(): string {
  const lines = dishes.map(({ name }, index) => `<p><b>${name.TH}</b><br>${name.EN} · ${(index + 3) * 35}`)
  return `<style>main { box-sizing: border-box; width: 86vw; height: 90vh; padding: 5vh 5vw; background: #fdf6e3 }
    main { font: 2.6vh/1.5 sans-serif; color: #3a2a1c } body { background: #6b4a32 !important } p { margin: 1.6vh 0 }</style>
    <main><h1 style="text-align: center; margin: 0">ครัวคุณยาย</h1>${lines.join('')}</main>`
}
