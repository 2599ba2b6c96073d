import type { Page } from '@playwright/test'
import { AppInBrowser, expect, test } from './app'
import { drawBarcode, phoneThatSees } from './camera'
import { chooseBirthdate } from './forms'

const person = async (app: AppInBrowser) => JSON.parse((await app.kept())['velmor.app_data'] ?? '{}')
const form = (page: Page, field: string) => page.getByTestId(`registerKitPage_${field}`)

async function fillInMother(page: Page, fieldOf: (field: string) => string): Promise<void> {
  const field = (name: string) => page.getByTestId(fieldOf(name))
  await field('firstNameInput').fill('มาลัย')
  await field('lastNameInput').fill('วงศ์สกุล')
  await field('genderInput').click()
  await field('genderInput_femaleOption').click()
  await field('birthdateInput').click()
  await chooseBirthdate(page)
  await field('bloodGroupInput').click()
  await field('bloodGroupOption_unknown').click()
  await field('heightInput').fill('155')
  await field('weightInput').fill('55.5')
  await field('ethnicityInput').click()
  await page.getByRole('checkbox', { name: 'Thai' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click()
  await field('phoneInput').fill('0812345678')
}

test('a member types in the code of the own kit, and the reports are next', async ({ app, page, sandbox }) => {
  await app.signIn('nokit@velmor.example')
  await app.open()
  await page.getByTestId('navigationBar_profile').click()
  await page.getByRole('button', { name: 'Register a kit' }).click()
  await expect(form(page, 'selectUsingAsMainKit_radioButton')).toBeChecked()
  await expect(form(page, 'firstNameInput')).toHaveValue('Kanya')

  const code = form(page, 'kitCodeInput')
  await code.pressSequentially('26120401')
  await page.getByText("We can't find this kit ID.").waitFor()
  // The next digit has to land where the one before was mended.
  await code.press('ArrowLeft')
  await code.press('ArrowLeft')
  await code.pressSequentially('00')
  await expect(code).toHaveValue('2612040001')
  await page.getByText('This kit is ready to be registered.').waitFor()

  await expect(form(page, 'submitButton')).toBeDisabled()
  await page.getByTestId('consent_privacy-consent').click()
  await form(page, 'submitButton').click()
  await app.expectScreen('register_kit_success_page')
  await expect(page.getByTestId('registerKitSuccessPage_subtitle')).toHaveText('Kit ID: 2612040001')
  await expect.poll(() => person(app)).toMatchObject({ profileId: 2005, firstName: 'Kanya', kitCode: '2612040001' })
  expect(sandbox.levers.requests('/api/users/register-kit')).toHaveLength(1)

  await page.getByTestId('registerKitSuccessPage_seeReportButton').click()
  await app.expectScreen('dashboard_page')
  await expect(page.getByRole('tab', { name: 'Reports' })).toHaveAttribute('aria-selected', 'true')
})

test('the kit of a mother is scanned, and becomes hers with all that the app shows', async ({
  page,
  sandbox,
  app: _,
}, testInfo) => {
  const phone = await phoneThatSees(await drawBarcode('2612040002'), page, testInfo)
  const app = new AppInBrowser(phone, sandbox)
  await app.signIn('member@velmor.example')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1001 }) })
  await app.open()
  await phone.getByTestId('switchProfilePage_addProfileButton').click()
  await expect(form(phone, 'selectUsingAsMainKit_radioButton')).toBeDisabled()
  await expect(form(phone, 'firstNameInput')).toHaveValue('')

  await phone.getByRole('button', { name: 'Scan the barcode' }).click()
  await expect(form(phone, 'kitCodeInput')).toHaveValue('2612040002')
  await phone.getByTestId('consent_privacy-consent').click()
  await form(phone, 'submitButton').click()
  await expect(form(phone, 'firstNameInput')).toBeInViewport()
  await fillInMother(phone, (field) => `registerKitPage_${field}`)
  await form(phone, 'submitButton').click()
  await expect(phone.getByTestId('registerKitSuccessPage_owner')).toHaveAccessibleName('มาลัย วงศ์สกุล')
  expect(await person(app)).toMatchObject({
    firstName: 'มาลัย',
    shortName: 'มว',
    gender: 'female',
    profileImage: null,
    kitCode: '2612040002',
    isPremium: true,
  })
})

test('a kit that is registered from the pages of a relative is for the relative', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1001, profileId: 2004 }) })
  sandbox.levers.faults({ path: '/api/consent/consents-register-kit', status: 500, times: 1 })
  await app.open()
  await page.getByTestId('navigationBar_profile').click()
  await page.getByRole('button', { name: 'Register a kit' }).click()
  await expect(form(page, 'selectUsingAsOtherKit_radioButton')).toBeChecked()
  await expect(form(page, 'firstNameInput')).toHaveValue('มาลี')
  await form(page, 'phoneInput').fill('0812345678')
  await form(page, 'kitCodeInput').fill('2612040003')
  await expect(form(page, 'submitButton')).toBeDisabled()
  await page.getByTestId('reload').click()
  await page.getByTestId('consent_privacy-consent').click()
  await form(page, 'submitButton').click()
  await app.expectScreen('register_kit_success_page')
  expect(sandbox.levers.requests('/api/users/register-kit')[0]?.body).toMatchObject({
    profileId: 2004,
    firstName: 'มาลี',
    phone: '0812345678',
    isMainKit: false,
  })
  expect(await person(app)).toMatchObject({ profileId: 2004, firstName: 'มาลี', kitCode: '2612040003' })
})

test('the panel that misses a kit leads to the form for whoever uses the app, and guests to their account', async ({
  app,
  page,
}) => {
  const registerKit = () => page.getByTestId('kit_not_found').getByRole('button').click()
  await app.startAsGuest()
  await app.openExample('web_pages/KitNotFound')
  await registerKit()
  await page.getByTestId('loginPage.emailInput').waitFor()

  await app.signIn('member@velmor.example')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1001, profileId: 2004 }) })
  await app.openExample('web_pages/KitNotFound')
  await registerKit()
  await expect(form(page, 'firstNameInput')).toHaveValue('มาลี')
})

test('whoever has no kit can go on without one', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1002 }) })
  await app.open()
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await form(page, 'title').waitFor()
  await page.getByRole('button', { name: 'Start without a kit' }).last().click()
  await app.expectScreen('dashboard_page')
})

test('in the Care app somebody from the family is added, and goes on with the quiz', async ({ app, page }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1004 }) })
  await app.open({ app: 'care' })
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await page.getByTestId('registerProfilePage_submitButton').click()
  await expect(page.getByText('Please fill this in').first()).toBeInViewport()
  await fillInMother(page, (field) => `registerProfilePage_${field}`)
  await page.getByTestId('registerProfilePage_phoneInput').press('Enter')
  await app.expectScreen('quiz_start_page')
  expect(await person(app)).toMatchObject({ firstName: 'มาลัย', shortName: 'มว', carePackage: null, kitCode: null })
  await page.getByTestId('back_button').click()
  await app.expectScreen('dashboard_page')
})

test('the list shows who was added although the response was lost', async ({ app, page, sandbox }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.keep({ 'velmor.app_data': JSON.stringify({ memberId: 1004 }) })
  await app.open({ app: 'care' })
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await fillInMother(page, (field) => `registerProfilePage_${field}`)
  const listCall = '/api/users/v2/profiles'
  sandbox.levers.faults(
    { path: '/api/users/addProfile', loseAnswer: true, status: 504 },
    { path: listCall, status: 500 },
    { path: listCall, times: 1 }, // only the first one is answered
  )
  await page.getByTestId('registerProfilePage_submitButton').click()
  await page.getByTestId('error_dialog').getByRole('button').click()
  sandbox.levers.clearFaults()
  await page.getByTestId('close_button').click()
  await expect(page.getByRole('button', { name: /มาลัย/ })).toBeVisible()
})
