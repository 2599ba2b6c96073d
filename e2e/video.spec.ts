import type { Page } from '@playwright/test'
import { expect, test } from './app'

const player = (page: Page) => page.frameLocator('iframe').frameLocator('iframe')

test('pauses a video when it is hidden, and allows landscape orientation only for a full-screen video', async ({
  app,
  page,
}) => {
  await app.openExample('web_pages/Video')
  await page.getByRole('button', { name: 'Play video' }).click()
  await expect(page.getByTestId('states')).toHaveText('playing')
  await page.getByRole('button', { name: 'Open another tab' }).click()
  await expect(page.getByTestId('states')).toHaveText('playing, paused')
  await page.getByRole('button', { name: 'Come back' }).click()
  await player(page).getByRole('button', { name: 'Play' }).click()
  await page.getByRole('button', { name: 'Open another tab' }).click()
  await expect(page.getByTestId('states')).toHaveText('playing, paused, playing, paused')

  const allowsLandscape = () => app.phone((phone) => phone.allowsLandscape)
  const fullScreen = player(page).getByRole('button', { name: 'Full screen' })
  await fullScreen.click()
  await expect.poll(allowsLandscape).toBe(true)
  await fullScreen.click()
  await expect.poll(allowsLandscape).toBe(false)
})

test('offers a retry if a video fails to load', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/video/embed/', drop: true })
  await app.openExample('web_pages/Video')
  await page.getByRole('button', { name: 'Play video' }).click()
  await expect(page.getByText('We couldn’t load this')).toBeVisible()
  sandbox.controls.clearFaults()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(player(page).getByRole('button', { name: 'Pause' })).toBeVisible()
  await expect(page.getByText('We couldn’t load this')).toBeHidden()
})
