import { expect, test } from './app'

test('highlights one button after another until the user taps a highlighted button or presses back', async ({
  app,
  page,
}) => {
  const hint = page.getByTestId('feature_tour')
  const target = page.getByTestId('feature_tour_target')
  const notice = page.getByTestId('notice')
  const disabledButton = page.locator('[inert]').getByRole('button', { name: 'Profile' })
  const offsetFrom = async (label: string) => {
    const [button, highlight] = [page.getByLabel(label, { exact: true }), target].map((view) => view.boundingBox())
    const [a, b] = [await button, await highlight]
    return a && b ? [a.x - b.x, a.y - b.y].map(Math.round) : null
  }

  await app.openExample('tour/TourOfThreeButtons')
  await expect(hint).toHaveAccessibleName('Scan any menu')
  await expect(disabledButton).toHaveCount(1)
  await expect.poll(() => offsetFrom('Scan')).toEqual([6, 6])
  await page.setViewportSize({ width: 844, height: 390 })
  await expect.poll(() => offsetFrom('Scan')).toEqual([6, 6])

  await page.getByRole('button', { name: 'Got it' }).click()
  await expect(notice).toHaveText('0: scan')
  await expect.poll(() => offsetFrom('Shop')).toEqual([6, 6])
  await target.click()
  await expect(notice).toHaveText('target')
  await expect(hint).toHaveCount(0)

  await app.openExample('tour/TourOfThreeButtons')
  await expect(hint).toBeFocused()
  expect(await app.phone((phone) => phone.back())).toBe(false)
  await expect(hint).toHaveCount(0)
  await expect(disabledButton).toHaveCount(0)
})
