import { expect, test } from './app'

test('a tour leads from button to button, stays beside each, and ends at a tap on one or by the back button', async ({
  app,
  page,
}) => {
  const hint = page.getByTestId('feature_tour')
  const target = page.getByTestId('feature_tour_target')
  const notice = page.getByTestId('notice')
  const outOfReach = page.locator('[inert]').getByRole('button', { name: 'Profile' })
  const distanceTo = async (label: string) => {
    const [button, hole] = [page.getByLabel(label, { exact: true }), target].map((view) => view.boundingBox())
    const [a, b] = [await button, await hole]
    return a && b ? [a.x - b.x, a.y - b.y].map(Math.round) : null
  }

  await app.openExample('tour/TourOfThreeButtons')
  await expect(hint).toHaveAccessibleName('Scan any menu')
  await expect(outOfReach).toHaveCount(1)
  await expect.poll(() => distanceTo('Scan')).toEqual([6, 6])
  await page.setViewportSize({ width: 844, height: 390 })
  await expect.poll(() => distanceTo('Scan')).toEqual([6, 6])

  await page.getByRole('button', { name: 'Got it' }).click()
  await expect(notice).toHaveText('0: scan')
  await expect.poll(() => distanceTo('Shop')).toEqual([6, 6])
  await target.click()
  await expect(notice).toHaveText('target')
  await expect(hint).toHaveCount(0)

  await app.openExample('tour/TourOfThreeButtons')
  await expect(hint).toBeFocused()
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(hint).toHaveCount(0)
  await expect(outOfReach).toHaveCount(0)
})
