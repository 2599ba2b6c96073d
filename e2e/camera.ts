import { readFileSync, writeFileSync } from 'node:fs'
import { chromium, type Page, type TestInfo } from '@playwright/test'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { dishes } from '../sandbox/data/menu_dishes'
import { findChromium } from '../scripts/lib/chromium.mjs'

/** A phone whose camera looks at this drawing. Its browser closes with `page`, the one of the test. */
export async function phoneThatSees(
  drawing: string,
  page: Page,
  testInfo: TestInfo,
  size = { width: 640, height: 480 },
): Promise<Page> {
  const args = await cameraThatSees(drawing, page, testInfo.outputPath('film.mjpeg'), size)
  const browser = await chromium.launch({ executablePath: findChromium(), args })
  // Also after a failure: a camera that runs on would slow down the tests that follow.
  page.on('close', () => void browser.close())
  // Playwright adds the options of the project.
  return browser.newPage({ permissions: ['camera'] })
}

/** Films a drawing with this page. The arguments start a browser whose camera plays the film. */
export async function cameraThatSees(
  drawing: string,
  page: Page,
  film: string,
  size: { readonly width: number; readonly height: number },
): Promise<string[]> {
  // Else the phone shows the page in another size, and the film ends up with an odd one.
  const asItIs = '<meta name="viewport" content="width=device-width">'
  await page.setContent(`${asItIs}<body style="margin: 0; background: #fff; display: grid; place-items: center; height: 100vh">
    ${drawing}`)
  await page.setViewportSize(size)
  writeFileSync(film, await page.screenshot({ type: 'jpeg', scale: 'css' }))
  return [
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${film}`,
    // The headless shell has no prompt for the camera, and refuses it without this.
    '--use-fake-ui-for-media-stream',
  ]
}

/** As on the box of a kit. */
export async function drawBarcode(code: string): Promise<string> {
  const core = readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm'))
  prepareZXingModule({ overrides: { wasmBinary: core.buffer as ArrayBuffer } })
  const { svg } = await writeBarcode(code, { format: 'Code128', scale: 4 })
  return svg.slice(svg.indexOf('<svg'))
}

/** The menu of a restaurant, as high as the camera's picture. */
export function drawMenu(): string {
  const lines = dishes.map(({ name }, place) => `<p><b>${name.TH}</b><br>${name.EN} · ${(place + 3) * 35}`)
  return `<style>main { box-sizing: border-box; width: 86vw; height: 90vh; padding: 5vh 5vw; background: #fdf6e3 }
    main { font: 2.6vh/1.5 sans-serif; color: #3a2a1c } body { background: #6b4a32 !important } p { margin: 1.6vh 0 }</style>
    <main><h1 style="text-align: center; margin: 0">ครัวคุณยาย</h1>${lines.join('')}</main>`
}
