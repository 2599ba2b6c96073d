import type { Page } from '@playwright/test'
import { password } from '../sandbox/data/people'
import { type AppInBrowser, expect, test } from './app'
import { choosePhoto, createPhoto } from './photo'

const member = 'member@velmor.example'

async function openProfile(app: AppInBrowser, page: Page): Promise<void> {
  await app.open()
  await page.getByTestId('navigationBar_profile').click()
}

async function changePhoto(page: Page, name: string, content: Buffer): Promise<void> {
  await page.getByRole('button', { name: 'Change the photo' }).click()
  await choosePhoto(page, name, content)
}

test('uploads the profile photo upright, scaled down and without its location', async ({ app, page, sandbox }) => {
  await app.signIn(member)
  await openProfile(app, page)
  const photo = async () => JSON.parse((await app.readStorage())['velmor.app_data'] ?? '{}').profileImage
  await changePhoto(page, 'notes.txt', Buffer.from('no photo'))
  await page.getByText('This photo can’t be used.').waitFor()
  await app.phone((phone) => phone.back())

  sandbox.controls.addFaults({ path: '/api/users/profiles/upload-profile-images', status: 500, times: 1 })
  await changePhoto(page, 'IMG_0412.JPG', await createPhoto(page))
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(photo).toContain('photo.jpeg')
  const stored = Buffer.from(await (await fetch(await photo())).arrayBuffer())
  expect(stored.includes('Exif')).toBe(false)
  expect(await inspectPhoto(page, stored)).toEqual({ width: 1536, height: 2048, top: 'red', bottom: 'blue' })
  await expect(page.getByTestId('profile_photo').locator('img[src*="photo.jpeg"]')).toBeVisible()
})

test('shows saved changes of the profile, and asks before it discards unsaved changes', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn(member)
  await openProfile(app, page)
  const edit = () => page.getByRole('button', { name: 'Edit profile' }).click()
  const weight = page.getByLabel('Weight (kg)')
  // If the ethnicities fail to load, a tap on the field must not change the selected ethnicity.
  sandbox.controls.addFaults({ path: '/api/users/ethnicity', status: 500, times: 1 })
  await edit()
  const ethnicity = page.getByTestId('registerKitPage_ethnicityInput')
  await ethnicity.click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(ethnicity).toHaveText('Thai')
  await app.phone((phone) => phone.back())
  await expect(weight).toHaveCount(0)

  await edit()
  await weight.fill('72.5')
  await app.phone((phone) => phone.back())
  await page.getByRole('button', { name: 'Discard' }).click()
  await expect(weight).toHaveCount(0)
  await expect(page.getByText('71.5')).toBeVisible()

  await edit()
  await weight.fill('72.5')
  await page.getByLabel('First name').fill('Nat')
  await page.getByTestId('back_button').click()
  const refusal = { status: 'error', message: 'Not today' }
  sandbox.controls.addFaults({ path: '/api/users/profile', method: 'PATCH', body: refusal, times: 1 })
  await page.getByRole('button', { name: 'Save' }).last().click()
  await page.getByText('Not today').waitFor()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByTestId('profilePage_saveButton').click()
  await page.getByText('Your profile is up to date.').waitFor()
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByTestId('profilePage_name')).toHaveText('NAT SRISUWAN')
  await expect(page.getByText('Weight (kg)').locator('..')).toContainText('72.5')
  await expect(page.getByText('Phone number').locator('..')).toContainText('0812345671')
})

test('scrolls to the first invalid field instead of saving the profile', async ({ app, page, sandbox }) => {
  await app.signIn(member)
  await openProfile(app, page)
  await page.getByRole('button', { name: 'Edit profile' }).click()
  await page.setViewportSize({ width: 390, height: 600 })
  await page.getByLabel('First name').fill('')
  await page.getByLabel('Phone number').fill('081')
  await page.getByTestId('profilePage_saveButton').click()
  await expect(page.getByText('Please fill this in')).toBeInViewport()

  await page.getByLabel('First name').fill('Nat')
  await page.getByLabel('Phone number').fill('0812345678')
  await page.getByTestId('profilePage_saveButton').click()
  await page.getByText('Your profile is up to date.').waitFor()
  expect(sandbox.controls.requests('/api/users/profile').filter(({ method }) => method === 'PATCH')).toHaveLength(1)
})

test('lets members copy and share the invitation code on the profile tab', async ({ app, page }) => {
  await app.signIn(member)
  await openProfile(app, page)
  await page.getByRole('button', { name: 'Copy the code: VELMOR1001' }).click()
  await expect(page.getByTestId('notice')).toHaveText('The code is copied')
  await page.getByRole('button', { name: 'Share' }).click()
  await expect
    .poll(() => app.phone((phone) => phone.sharedTexts))
    .toEqual([expect.stringContaining('/invite/VELMOR1001')])
  await page.getByRole('button', { name: /My Velmor Coins.*1,200/ }).click()
  await app.expectScreen('vemor_coins_page')
})

test("offers to open the phone's settings if access to the camera is denied", async ({ app, page }) => {
  await app.signIn(member)
  await openProfile(app, page)
  await app.phone((phone) => phone.set({ permissions: { camera: 'denied' } }))
  await page.getByRole('button', { name: 'Change the photo' }).click()
  await page.getByRole('button', { name: 'Take a photo' }).click()
  await page.getByRole('button', { name: 'Open the settings' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['app-settings:'])
})

test('asks guests to sign up or sign in before they edit the profile', async ({ app, page }) => {
  await app.startAsGuest()
  await openProfile(app, page)
  await page.getByRole('button', { name: 'Change the photo' }).click()
  await app.expectScreen('register_page')

  await app.open({ app: 'care' })
  await app.expectScreen('care_landing_page')
  await page.getByTestId('back_button').click()
  await page.getByTestId('navigationBar_profile').click()
  await page.getByRole('button', { name: 'Edit profile' }).click()
  await app.expectScreen('login_page')
})

test('lets guests sign in from the profile tab and select a profile, without a crash report', async ({ app, page }) => {
  await app.startAsGuest()
  await openProfile(app, page)
  await page.getByTestId('sign_in_action').filter({ visible: true }).click()
  await page.getByRole('textbox', { name: 'Email' }).fill('care@velmor.example')
  await page.getByLabel('Password', { exact: true }).fill(password)
  const replies: Promise<unknown>[] = []
  page.on('request', (request) => replies.push(request.response().catch(() => null)))
  await page.keyboard.press('Enter')
  await app.expectScreen('switch_profile_page')
  await Promise.all(replies)
  await page.getByRole('button', { name: /Siriporn/ }).click()
  await app.expectScreen('dashboard_page')
  expect(await app.phone((phone) => phone.crashReports)).toEqual([])
})

test('lets members without a kit register one from the profile tab, and shows no profile photo', async ({
  app,
  page,
}) => {
  await app.signIn('nokit@velmor.example')
  await openProfile(app, page)
  await expect(page.getByTestId('profilePage_name')).toHaveText('KANYA WONGSAKUL')
  await expect(page.getByTestId('profile_photo')).toHaveCount(0)
  await page.getByRole('button', { name: 'Register a kit' }).click()
  await app.expectScreen('register_kit_page')
})

function inspectPhoto(page: Page, photo: Buffer) {
  return page.evaluate(
    async (address) => {
      const picture = await createImageBitmap(await (await fetch(address)).blob())
      const { width, height } = picture
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      const context = canvas.getContext('2d')
      context?.drawImage(picture, 0, 0)
      const colorAt = (y: number) => {
        const [red = 0, , blue = 0] = context?.getImageData(width / 2, y, 1, 1).data ?? []
        return red > blue ? 'red' : 'blue'
      }
      return { width, height, top: colorAt(10), bottom: colorAt(height - 10) }
    },
    `data:image/jpeg;base64,${photo.toString('base64')}`,
  )
}
