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
  await app.open()
  await page.waitForFunction(() => window.phone.events().filter((event) => 'screen' in event).length > 1)
  const milliseconds = await page.evaluate(() => performance.now())
  test.info().annotations.push({ type: 'first screen', description: `${Math.round(milliseconds)} ms` })
  expect(milliseconds).toBeLessThan(2000)
})
