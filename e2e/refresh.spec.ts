import { expect, swipe, test } from './app'

test('reloads a page when the user pulls it down far enough', async ({ app, page }) => {
  await app.openExample('views/PullToRefresh')
  const hint = page.getByText('Pull down to refresh')
  await hint.waitFor()
  await swipe(page, { x: 200, y: 300 }, { x: 200, y: 350 })
  await expect(hint).toBeVisible()
  await swipe(page, { x: 200, y: 300 }, { x: 200, y: 500 })
  await expect(page.getByText('Refreshed')).toBeVisible()
})
