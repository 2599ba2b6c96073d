import { writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { drawQrCode } from '../sandbox/drawings/pictures'
import { findChromium } from '../scripts/lib/chromium.mjs'
import { expect, test } from './app'

test('the camera reads a code once', async ({ sandbox, page }, testInfo) => {
  // The browser's camera films this picture.
  await page.setContent(`<body style="margin: 0; background: #fff; display: grid; place-items: center; height: 100vh">
    ${drawQrCode('https://velmor.example/coupon/SUMMER')}`)
  await page.setViewportSize({ width: 640, height: 480 })
  const film = testInfo.outputPath('film.mjpeg')
  writeFileSync(film, await page.screenshot({ type: 'jpeg', scale: 'css' }))

  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`],
  })
  const context = await browser.newContext({ permissions: ['camera'] })
  const phone = await context.newPage()
  await phone.goto(`http://localhost:${sandbox.port}/gallery/offers/Scanner`)
  await expect(phone).toHaveTitle('Read: https://velmor.example/coupon/SUMMER', { timeout: 30_000 })
  await expect(phone.getByTestId('scanner')).toBeHidden()
  await browser.close()
})
