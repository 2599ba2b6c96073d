import { expect, test } from './app'

test('keeps the date valid while the user turns the wheels of the date picker', async ({ app, page }) => {
  await app.openExample('dialogs/Questions')
  const wheel = (name: string) => page.getByTestId(`birthdate_picker_${name}`)
  const expectDate = async (...parts: string[]) => {
    for (const [index, name] of ['day', 'month', 'year'].entries()) {
      await expect(wheel(name)).toHaveAttribute('aria-valuetext', parts[index] ?? '')
    }
  }
  const confirm = page.getByTestId('birthdate_picker_confirm')
  const open = page.getByRole('button', { name: 'Date of birth' })
  const notice = page.getByTestId('notice')

  // The second tap of a double tap must not close the new dialog.
  await open.tap({ trial: true })
  const { x, y } = (await open.boundingBox()) ?? { x: 0, y: 0 }
  const tap = () => page.touchscreen.tap(x + 10, y + 10)
  await Promise.all([tap(), tap()])
  await expectDate('31', 'Jan', '2023')
  await wheel('month').press('ArrowDown')
  await expectDate('28', 'Feb', '2023')
  await wheel('year').press('ArrowDown')
  await expectDate('29', 'Feb', '2024')

  // Tap the button while the wheel is still turning.
  await wheel('month').getByText('Apr').tap()
  await confirm.tap()
  await expect(notice).toHaveText('Answer: 30/04/2024')

  await open.tap()
  await wheel('year').hover()
  await page.mouse.wheel(0, 1000)
  await expectDate('31', 'Jan', String(await page.evaluate(() => new Date().getFullYear())))
  await page.getByTestId('dialog_outside').tap({ position: { x: 5, y: 5 } })
  await expect(notice).toHaveText('Answer: undefined')
})

test('hides a dialog while a page that was opened from it is visible, and then shows the dialog again', async ({
  app,
  page,
}) => {
  await app.openExample('dialogs/Questions')
  await page.getByRole('button', { name: 'Privacy' }).click()
  const dialog = page.getByRole('dialog', { name: 'Before we begin' })
  await dialog.getByRole('link', { name: 'Terms of Service' }).press('Enter')
  await expect(dialog).toBeHidden()
  await app.phone((phone) => phone.back())
  await dialog.getByRole('button', { name: 'Accept' }).click()
  await expect(page.getByTestId('notice')).toHaveText('Answer: true')
})
