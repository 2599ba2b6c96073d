import { readFileSync, writeFileSync } from 'node:fs'
import { chromium, type Page, type TestInfo } from '@playwright/test'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { dishes } from '../sandbox/data/menu_dishes'
import { findChromium } from '../scripts/lib/chromium.mjs'

export async function openBrowserWithCamera(
  drawing: string,
  page: Page,
  testInfo: TestInfo,
  size = { width: 640, height: 480 },
): Promise<Page> {
  const args = await cameraArguments(drawing, page, testInfo.outputPath('film.mjpeg'), size)
  const browser = await chromium.launch({ executablePath: findChromium(), args })
  // An open camera would slow down the next tests.
  page.on('close', () => void browser.close())
  return browser.newPage({ permissions: ['camera'] })
}

/** Returns launch arguments for a browser whose camera shows the drawing. */
export async function cameraArguments(
  drawing: string,
  page: Page,
  videoFile: string,
  size: { readonly width: number; readonly height: number },
): Promise<string[]> {
  // Without this tag, the screenshot has the wrong size.
  const viewport = '<meta name="viewport" content="width=device-width">'
  await page.setContent(`${viewport}<body style="margin: 0; background: #fff; display: grid; place-items: center; height: 100vh">
    ${drawing}`)
  await page.setViewportSize(size)
  writeFileSync(videoFile, await page.screenshot({ type: 'jpeg', scale: 'css' }))
  return [
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${videoFile}`,
    // Grants access to the camera.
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
