import { readFileSync, writeFileSync } from 'node:fs'
import { chromium, type Page, type TestInfo } from '@playwright/test'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { findChromium } from '../scripts/lib/chromium.mjs'

/** A phone whose camera looks at this drawing. Its browser closes with the page. */
export async function phoneThatSees(drawing: string, page: Page, testInfo: TestInfo): Promise<Page> {
  await page.setContent(`<body style="margin: 0; background: #fff; display: grid; place-items: center; height: 100vh">
    ${drawing}`)
  await page.setViewportSize({ width: 640, height: 480 })
  const film = testInfo.outputPath('film.mjpeg')
  writeFileSync(film, await page.screenshot({ type: 'jpeg', scale: 'css' }))

  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`],
  })
  const { viewport, isMobile, hasTouch } = testInfo.project.use
  const context = await browser.newContext({ permissions: ['camera'], viewport, isMobile, hasTouch })
  const phone = await context.newPage()
  phone.on('close', () => void browser.close())
  return phone
}

/** As on the box of a kit. */
export async function drawBarcode(code: string): Promise<string> {
  const core = readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm'))
  prepareZXingModule({ overrides: { wasmBinary: core.buffer as ArrayBuffer } })
  const { svg } = await writeBarcode(code, { format: 'Code128', scale: 4 })
  return svg.slice(svg.indexOf('<svg'))
}
