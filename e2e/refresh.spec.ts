import { expect, swipe, test } from './app'

test('a page that is pulled down loads anew', async ({ app, page }) => {
  await app.openExample('views/PullToRefresh')
  const invitation = page.getByText('Pull down to refresh')
  await invitation.waitFor()
  await swipe(page, { x: 200, y: 300 }, { x: 200, y: 350 })
  await expect(invitation).toBeVisible()
  await swipe(page, { x: 200, y: 300 }, { x: 200, y: 500 })
  await expect(page.getByText('Refreshed')).toBeVisible()
})
