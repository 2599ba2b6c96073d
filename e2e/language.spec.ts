import { locations } from '../sandbox/data/locations'
import { expect, test } from './app'

test('changes the language of all texts, tells the server, and keeps the language after a restart', async ({
  app,
  page,
  sandbox,
}) => {
  await app.startAsGuest()
  await app.open({ link: `${sandbox.url}/login` })
  await page.getByRole('button', { name: 'Change language' }).click()
  await page.getByRole('radio', { name: '繁體中文' }).click()
  await page.getByRole('button', { name: '更改語言' }).click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await expect(page.getByTestId('loginPage.loginButton')).toHaveText('เข้าสู่ระบบ')
  await expect
    .poll(() => sandbox.controls.requests('/api/users/switch-language').map(({ body }) => body))
    .toEqual([
      { profileId: null, language: 'zh-HK' },
      { profileId: null, language: 'th' },
    ])

  await app.open({ link: `${sandbox.url}/login` })
  await expect(page.getByTestId('loginPage.loginButton')).toHaveText('เข้าสู่ระบบ')
  expect(sandbox.controls.requests('/api/').at(-1)?.headers.language).toBe('th')
})

test('saves the selected region and language, and then ignores the location that the server detects', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  await app.openExample('sign_up/RegionAndLanguage')
  await page.getByTestId('region_field').click()
  await page.getByRole('radio', { name: 'Hong Kong SAR (HKD)' }).click()
  await page.getByTestId('language_field').click()
  await page.getByRole('radio', { name: '繁體中文' }).click()
  await expect(page.getByRole('button', { name: 'Save' })).toBeVisible()
  await page.getByTestId('region_save').click()
  await expect(page.getByTestId('region_save')).toBeHidden()

  await page.reload()
  await expect(page.getByRole('button', { name: '語言, 繁體中文' })).toBeVisible()
  await expect(page.getByTestId('region_field')).toContainText('香港')
  expect(sandbox.controls.requests('/api/location').at(-1)?.headers).toMatchObject({
    language: 'zh-HK',
    'user-country': 'HK',
  })

  const detected = locations.find(({ key }) => key === 'EU')
  const reply = { path: '/api/location', body: { status: 'success', data: detected } }
  sandbox.controls.addFaults(reply, { path: '/api/location/all' })
  await page.reload()
  await page.getByRole('button', { name: '語言, 繁體中文' }).click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await page.getByTestId('region_save').click()
  await expect(page.getByTestId('region_save')).toBeHidden()
  expect(JSON.parse((await app.readStorage())['velmor.preferences'] ?? '')).toMatchObject({
    locale: 'th',
    country: 'HK',
  })
})

test('reloads the names of the DNA reports after a change of the language', async ({ app, page }) => {
  await app.signIn('member@velmor.example', 'care')
  await app.openExample('care_entry/DnaResult', 'care')
  await expect(page.getByText('Nutrition', { exact: true })).toBeVisible()
  await page.getByTestId('change_language_action').click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await expect(page.getByText('โภชนาการ', { exact: true })).toBeVisible()
})

test('reloads the profile after a change of the language', async ({ app, page }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.open({ app: 'care' })
  await page.getByRole('tab', { name: /^Profile/ }).click()
  await expect(page.getByText('Thai', { exact: true })).toBeVisible()
  await page.getByRole('tab', { name: 'Feed' }).click()
  await page.getByTestId('change_language_action').click()
  await page.getByRole('radio', { name: 'ไทย' }).click()
  await page.getByRole('tab', { name: /^โปรไฟล์/ }).click()
  await expect(page.getByText('ไทย', { exact: true })).toBeVisible()
})
