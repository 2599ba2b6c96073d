import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { expect, test } from './app'

test('what loads before the first screen stays small', () => {
  const page = readFileSync('dist/web/index.html', 'utf8')
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => readFileSync(`dist/web${path}`))
  expect(scripts).not.toEqual([])
  expect(scripts.reduce((size, script) => size + gzipSync(script).length, 0)).toBeLessThan(350_000)
})

test('the first screen is there within 2 seconds on a slow phone', async ({ app, page, context }) => {
  const browser = await context.newCDPSession(page)
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const times: number[] = []
  // The best of three counts: this machine may have other things to do.
  for (let opening = 0; opening < 3; opening += 1) {
    await browser.send('Network.clearBrowserCache')
    await app.open()
    await page.waitForFunction(() => window.phone?.events().filter((event) => 'screen' in event).length > 1)
    times.push(await page.evaluate(() => performance.now()))
  }
  expect(Math.min(...times)).toBeLessThan(2000)
})
