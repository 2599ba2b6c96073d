import { expect, test } from './app'

test('goes back from the Care checkout to the plans, and then to the packages', async ({ app, page, sandbox }) => {
  await app.signIn('nokit@velmor.example', 'care')
  await app.open({ app: 'care', link: `${sandbox.url}/care-select-package` })
  await page.getByRole('button', { name: /CARE Gold/ }).click()
  const detail = page.getByTestId('care_detail_sheet')
  await expect(detail).toContainText('Premium DNA test included')
  await detail.getByRole('button', { name: 'Choose a plan' }).click()

  await expect(detail).toHaveCount(0)
  const plan = page.getByTestId('selectPlanModal.card.3')
  await expect(plan).toContainText('฿ 10,770')
  await plan.click()
  // The checkout skips the first step if the member has only one profile. The back button still opens this step.
  await expect(page.getByText('Delivery address')).toBeVisible()
  await app.phone((phone) => phone.back())
  await page.getByText('Who would you like to care for?').waitFor()
  await app.phone((phone) => phone.back())
  await expect(plan).toBeVisible()
  await app.phone((phone) => phone.back())
  await expect(plan).toHaveCount(0)
  await expect(page.getByText('฿ 1,500')).toBeVisible()
  await app.phone((phone) => phone.back())
  await app.expectScreen('dashboard_page')
})

test('asks before the user leaves the Care packages after the quiz', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example', 'care')
  await app.openExample('care_entry/SelectPackageAfterQuiz', 'care')
  await page.getByRole('button', { name: /CARE Gold/ }).waitFor()
  await app.phone((phone) => phone.back())
  await page.getByRole('button', { name: 'Stay' }).click()
  await expect(page.getByRole('button', { name: /CARE Gold/ })).toBeVisible()
  await page.getByTestId('back_button').click()
  await page.getByRole('button', { name: 'Leave' }).click()
  await expect(page.getByRole('heading')).toHaveCount(0)
})

test('opens the start page of the quiz for guests instead of the Care packages', async ({ app, sandbox }) => {
  await app.startAsGuest()
  await app.open({ app: 'care', link: `${sandbox.url}/care-select-package` })
  await app.expectScreen('quiz_start_page')
})
