import type { Locator } from '@playwright/test'
import { expect, test } from './app'

async function scrollUntil(list: Locator, isReached: () => Promise<boolean>): Promise<void> {
  while (!(await isReached())) {
    await list.evaluate(async (view) => {
      view.scrollBy(0, 3000)
      await new Promise((done) => requestIdleCallback(done, { timeout: 300 }))
    })
  }
}

const isScrolledPast = (list: Locator, offset: number) => () =>
  list.evaluate((view, top) => view.scrollTop > top, offset)

test('renders only the products near the visible area if the shop has 500 products', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ productCount: 500 })
  await app.startAsGuest()
  await app.open()
  await page.getByRole('tab', { name: 'Shop' }).click()
  const list = page.getByTestId('marketplace_products')
  const products = list.getByRole('button', { name: /^Add to cart/ })
  await products.first().waitFor()
  // Scrolls past about 150 products.
  await scrollUntil(list, isScrolledPast(list, 25_000))
  await expect.poll(() => products.count()).toBeLessThan(100)
})

test('uses no additional memory while the user scrolls through 200 posts', async ({ app, page, sandbox }) => {
  sandbox.controls.changeState({ postCount: 200 })
  await app.startAsGuest()
  await app.open()
  await page.getByRole('tab', { name: 'Feed' }).click()
  await page.getByTestId('newsfeedPage_feedItem_0').waitFor()
  const browser = await page.context().newCDPSession(page)
  const memory = async () => {
    await browser.send('HeapProfiler.collectGarbage')
    const { nodes } = await browser.send('Memory.getDOMCounters')
    const { usedSize } = await browser.send('Runtime.getHeapUsage')
    return { nodes, megabytes: usedSize / 1_000_000 }
  }
  const list = page.getByTestId('newsfeedPage_list')
  await scrollUntil(list, isScrolledPast(list, 15_000))
  await app.settle()
  const before = await memory()
  await scrollUntil(list, () => page.getByText('You are all caught up').isVisible())
  await app.settle()
  const after = await memory()
  expect(after.nodes).toBeLessThan(before.nodes * 1.5)
  expect(after.megabytes).toBeLessThan(before.megabytes + 2)
})
