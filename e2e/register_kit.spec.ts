import type { Page } from '@playwright/test'
import { AppInBrowser, expect, test } from './app'
import { drawBarcode, openBrowserWithCamera } from './camera'
import { chooseBirthdate, tapUnfinished } from './forms'

const savedUser = async (app: AppInBrowser) => JSON.parse((await app.readStorage())['velmor.app_data'] ?? '{}')
const formField = (page: Page, field: string) => page.getByTestId(`registerKitPage_${field}`)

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

test('registers a kit with a typed code, then opens the reports', async ({ app, page, sandbox }) => {
  await app.signIn('nokit@velmor.example')
  await app.open()
  await page.getByTestId('navigationBar_profile').click()
  await page.getByRole('button', { name: 'Register a kit' }).click()
  await expect(formField(page, 'selectUsingAsMainKit_radioButton')).toBeChecked()
  await expect(formField(page, 'firstNameInput')).toHaveValue('Kanya')

  const code = formField(page, 'kitCodeInput')
  await code.pressSequentially('26120401')
  await page.getByText('We can’t find this kit ID.').waitFor()
  // The caret must stay in the middle of the code.
  await code.press('ArrowLeft')
  await code.press('ArrowLeft')
  await code.pressSequentially('00')
  await expect(code).toHaveValue('2612040001')
  await page.getByText('This kit is ready to be registered.').waitFor()

  await tapUnfinished(formField(page, 'submitButton'))
  await expect(page.getByText('Please tick this box')).toBeInViewport()
  await page.getByTestId('consent_privacy-consent').click()
  sandbox.controls.addFaults({ path: '/api/users/register-kit', status: 504, times: 1 })
  await formField(page, 'submitButton').click()
  await page.getByTestId('error_dialog').getByRole('button').click()
  await formField(page, 'submitButton').click()
  await app.expectScreen('register_kit_success_page')
  await expect(page.getByTestId('registerKitSuccessPage_subtitle')).toHaveText('Kit ID: 2612040001')
  await expect.poll(() => savedUser(app)).toMatchObject({ profileId: 2005, firstName: 'Kanya', kitCode: '2612040001' })
  expect(sandbox.controls.requests('/api/users/register-kit')).toHaveLength(2)

  await page.getByTestId('registerKitSuccessPage_seeReportButton').click()
  await app.expectScreen('dashboard_page')
  await expect(page.getByRole('tab', { name: 'Reports' })).toHaveAttribute('aria-selected', 'true')
})

test('registers a kit with a scanned code for a new family member, then switches to the new profile', async ({
  app: { sandbox },
  page,
}, testInfo) => {
  const cameraPage = await openBrowserWithCamera(await drawBarcode('2612040002'), page, testInfo)
  const app = new AppInBrowser(cameraPage, sandbox)
  await app.signIn('member@velmor.example')
  // Without a selected profile, the app first shows the list of profiles.
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001 }) })
  await app.open()
  await cameraPage.getByTestId('switchProfilePage_addProfileButton').click()
  await expect(formField(cameraPage, 'selectUsingAsMainKit_radioButton')).toBeDisabled()
  await expect(formField(cameraPage, 'firstNameInput')).toHaveValue('')

  await cameraPage.getByRole('button', { name: 'Scan the barcode' }).click()
  await expect(formField(cameraPage, 'kitCodeInput')).toHaveValue('2612040002')
  await cameraPage.getByTestId('consent_privacy-consent').click()
  await formField(cameraPage, 'submitButton').click()
  await expect(formField(cameraPage, 'firstNameInput')).toBeInViewport()
  await fillInMother(cameraPage, (field) => `registerKitPage_${field}`)
  await formField(cameraPage, 'submitButton').click()
  await app.expectScreen('register_kit_success_page')
  expect(await savedUser(app)).toMatchObject({
    firstName: 'มาลัย',
    shortName: 'มว',
    gender: 'female',
    profileImage: null,
    kitCode: '2612040002',
    isPremium: true,
  })
})

test('registers a kit for the family member whose profile is selected', async ({ app, page, sandbox }) => {
  await app.signIn('member@velmor.example')
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001, profileId: 2004 }) })
  sandbox.controls.addFaults({ path: '/api/consent/consents-register-kit', status: 500, times: 1 })
  await app.open()
  await page.getByTestId('navigationBar_profile').click()
  await page.getByRole('button', { name: 'Register a kit' }).click()
  await expect(formField(page, 'selectUsingAsOtherKit_radioButton')).toBeChecked()
  await expect(formField(page, 'firstNameInput')).toHaveValue('มาลี')
  await formField(page, 'phoneInput').fill('0812345678')
  await formField(page, 'kitCodeInput').fill('2612040003')
  await expect(formField(page, 'submitButton')).toBeDisabled()
  await page.getByTestId('reload').click()
  await page.getByTestId('consent_privacy-consent').click()
  await formField(page, 'submitButton').click()
  await app.expectScreen('register_kit_success_page')
  expect(sandbox.controls.requests('/api/users/register-kit')[0]?.body).toMatchObject({
    profileId: 2004,
    firstName: 'มาลี',
    phone: '0812345678',
    isMainKit: false,
  })
  expect(await savedUser(app)).toMatchObject({ profileId: 2004, firstName: 'มาลี', kitCode: '2612040003' })
})

test('opens the kit registration from the message about a missing kit, or the login page for guests', async ({
  app,
  page,
}) => {
  const registerKit = () => page.getByTestId('kit_not_found').getByRole('button').click()
  await app.startAsGuest()
  await app.openExample('web_pages/KitNotFound')
  await registerKit()
  await page.getByTestId('loginPage.emailInput').waitFor()

  await app.signIn('member@velmor.example')
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1001, profileId: 2004 }) })
  await app.openExample('web_pages/KitNotFound')
  await registerKit()
  await expect(formField(page, 'firstNameInput')).toHaveValue('มาลี')
})

test('lets members leave the kit registration and continue without a kit', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1002 }) })
  await app.open()
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await formField(page, 'title').waitFor()
  await page.getByRole('button', { name: 'Start without a kit' }).last().click()
  await app.expectScreen('dashboard_page')
})

test('adds a family member in the Care app, then opens the quiz', async ({ app, page }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1004 }) })
  await app.open({ app: 'care' })
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await page.getByTestId('registerProfilePage_submitButton').click()
  await expect(page.getByText('Please fill this in').first()).toBeInViewport()
  await fillInMother(page, (field) => `registerProfilePage_${field}`)
  await page.getByTestId('registerProfilePage_phoneInput').press('Enter')
  await app.expectScreen('quiz_start_page')
  expect(await savedUser(app)).toMatchObject({ firstName: 'มาลัย', shortName: 'มว', carePackage: null, kitCode: null })
  await page.getByTestId('back_button').click()
  await app.expectScreen('dashboard_page')
})

test('lists a new family member even if the response of the server was lost', async ({ app, page, sandbox }) => {
  await app.signIn('care@velmor.example', 'care')
  await app.writeStorage({ 'velmor.app_data': JSON.stringify({ memberId: 1004 }) })
  await app.open({ app: 'care' })
  await page.getByTestId('switchProfilePage_addProfileButton').click()
  await fillInMother(page, (field) => `registerProfilePage_${field}`)
  sandbox.controls.addFaults(
    { path: '/api/users/addProfile', loseResponse: true, status: 504 },
    { path: '/api/users/v2/profiles', status: 500 },
  )
  await page.getByTestId('registerProfilePage_submitButton').click()
  const dialog = page.getByTestId('unconfirmed')
  await expect(dialog).toContainText('It may still add a person to your family')
  sandbox.controls.clearFaults()
  await dialog.getByRole('button', { name: 'See my family' }).click()
  await expect(page.getByRole('button', { name: /มาลัย/ })).toBeVisible()
})
