import { password } from '../sandbox/data/people'
import { type AppInBrowser, expect, test } from './app'

async function openQuizStart(app: AppInBrowser): Promise<void> {
  await app.startAsGuest()
  await app.open({ app: 'care', link: `${app.sandbox.url}/care-select-package` })
  await app.expectScreen('quiz_start_page')
  await app.page.getByRole('button', { name: 'Take the quiz' }).click()
}

test('lets guests sign in before the Care quiz and use another account, then shows their DNA result', async ({
  app,
  page,
}) => {
  await openQuizStart(app)
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect((await app.screens()).at(-1)).toBe('quiz_start_page')
  await page.getByRole('button', { name: 'Take the quiz' }).click()
  await page.getByRole('button', { name: 'Accept' }).click()

  for (const email of ['nokit@velmor.example', 'member@velmor.example']) {
    await page.getByRole('button', { name: 'Yes, I have one' }).click()
    await page.getByLabel('Email').fill(email)
    await page.getByLabel('Password').fill(password)
    await page.getByRole('button', { name: 'Sign in', exact: true }).click()
    if (email.startsWith('nokit')) await page.getByRole('button', { name: 'Use another account' }).click()
  }
  await page.getByRole('button', { name: /พลอยไพลิน/ }).click()
  await app.expectScreen('quiz_show_dna_result_page')
  await page.getByRole('button', { name: 'Nutrition' }).click()
  await expect(page.getByText('Vitamin D need')).toBeVisible()
  await page.getByRole('button', { name: 'Continue' }).click()
  await expect(page.getByRole('button', { name: /CARE Gold/ })).toBeVisible()

  const titles = ['What your DNA says', 'Who is this for?', 'Have a Velmor DNA result?', 'What would you like']
  for (const title of titles) {
    await page.getByTestId('back_button').last().click()
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
  }
})

test('opens the Care quiz for guests without a DNA result', async ({ app, page }) => {
  await openQuizStart(app)
  await page.getByRole('button', { name: 'Accept' }).click()
  await page.getByRole('button', { name: 'Not yet' }).click()
  await app.expectScreen('quiz_page')
})

for (const [behavior, email, name, screen, text] of [
  [
    'shows members their DNA result when they start the Care quiz',
    'member@velmor.example',
    /Napat/,
    'quiz_show_dna_result_page',
    'What your DNA says',
  ],
  [
    'tells members who start the Care quiz that their DNA result is not ready yet',
    'lab@velmor.example',
    /ธนวัฒน์/,
    'quiz_show_dna_result_page',
    'Your DNA is still being read',
  ],
  ['opens the Care quiz for members without a kit', 'nokit@velmor.example', /Kanya/, 'quiz_page', null],
] as const) {
  test(behavior, async ({ app, page }) => {
    await app.signIn(email, 'care')
    // Without a selected profile, the app first shows the list of profiles.
    await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1, username: email }) })
    await app.open({ app: 'care' })
    await page.getByRole('button', { name }).click()
    await expect(page.getByRole('button', { name: 'See all packages' })).toBeVisible()
    await page.getByRole('button', { name: 'Take the quiz' }).click()
    await app.expectScreen(screen)
    if (text) await expect(page.getByRole('heading', { name: text })).toBeVisible()
  })
}
