import type { Page } from '@playwright/test'
import { testCards } from '../sandbox/areas/card_vault'
import type { Sandbox } from '../sandbox/server'
import { AppInBrowser, expect, test } from './app'
import { drawMenu, openBrowserWithCamera } from './camera'
import { fillInCard } from './forms'

const member = 'member@velmor.example'
const uploadCall = '/api/ai/food-suggest/process'
const buyCall = '/api/velmor-subscription/package/subscribe'

/** `cameraApp` is the app in a browser whose camera shows a restaurant menu. */
const testWithMenu = test.extend<{ cameraApp: AppInBrowser }>({
  cameraApp: async ({ app, page }, use, testInfo) => {
    const cameraPage = await openBrowserWithCamera(drawMenu(), page, testInfo, { width: 900, height: 1200 })
    await use(new AppInBrowser(cameraPage, app.sandbox))
  },
})

const button = (page: Page, name: string) => page.getByRole('button', { name })

async function openCamera(app: AppInBrowser): Promise<Page> {
  const { page } = app
  await app.signIn(member)
  await app.open()
  await button(page, 'Scan a menu').click()
  // Wait until the texts from the server have loaded. If the user accepts earlier, the app skips the tutorial.
  await expect(page.getByText(/Photos are deleted after 30 days/)).toBeVisible()
  await button(page, 'Accept and continue').click()
  await button(page, 'Let’s start').click()
  return page
}

const uploads = ({ controls }: Sandbox) => controls.requests(uploadCall).length

testWithMenu('recommends dishes from a photo of a menu, also for another profile', async ({ cameraApp, sandbox }) => {
  const page = await openCamera(cameraApp)
  await expect(button(page, '12 scans left')).toBeVisible()
  await expect(page.getByTestId('scan_shutter')).toBeEnabled()
  await expect(page.getByTestId('scan_tutorial')).toBeHidden()
  const preview = await page.getByTestId('scan_window').screenshot()
  await page.getByTestId('scan_shutter').dblclick()
  const photo = page.getByTestId('scan_photo').locator('img')
  expect(await photo.evaluate(differenceFrom, preview.toString('base64'))).toBeLessThan(6)

  await button(page, 'Find my dishes').dblclick()
  await expect(page.getByRole('heading', { name: 'Your dishes are ready' })).toBeVisible()
  await expect(page.getByRole('listitem', { name: /, done$/ })).toHaveCount(4)
  await button(page, 'See my dishes').click()
  const fish = page.getByTestId('dish').first()
  await expect(fish).toContainText('Steamed sea bass with lime')
  await expect(fish).toContainText('Great for you')
  await fish.click()
  await expect(page.getByTestId('dish_reason')).toContainText('omega-3')
  await button(page, 'Got it').click()

  const switchTo = async (name: string) => {
    await page.getByTestId('dishes').getByTestId('switch_profile_action').click()
    await button(page, name).click()
    // Texts in Thai contain invisible characters, but their label does not.
    const question = page.getByRole('dialog')
    await expect(question.getByText(name).or(question.getByLabel(name))).toBeVisible()
    await button(page, 'Yes').click()
  }
  await switchTo('พลอยไพลิน')
  await button(page, 'See my dishes').click()
  await expect(page.getByTestId('scan_person')).toHaveAccessibleName('พลอยไพลิน ศรีสุวรรณ')
  await expect(fish).toContainText('Good for you')
  expect(uploads(sandbox)).toBe(2)

  await button(page, 'Scan another menu').click()
  await expect(button(page, '2 scans left')).toBeVisible()
  await page.getByTestId('scan_shutter').click()
  await button(page, 'Find my dishes').click()
  await button(page, 'See my dishes').click()
  sandbox.controls.changeState({ scans: { 2001: 0 } })
  await switchTo('Napat')
  await expect(page.getByTestId('scan_limit')).toBeVisible()
  expect(uploads(sandbox)).toBe(4)
})

testWithMenu('sells scans to members who have none left, and returns to the camera', async ({ cameraApp, sandbox }) => {
  sandbox.controls.changeState({ scanPackages: { 2001: 'EXPIRED' } })
  const page = await openCamera(cameraApp)
  await expect(page.getByTestId('scan_credits')).toHaveText('Package expired')
  await page.getByTestId('scan_shutter').click()
  await expect(page.getByTestId('scan_limit')).toContainText('Package expired')
  await page.getByTestId('scan_limit').getByRole('button', { name: 'Buy scans' }).click()
  await expect(page.getByRole('radio', { name: /30 scans/ })).toBeChecked()
  await page.getByRole('radio', { name: /10 scans.*99 THB/ }).click()
  await button(page, 'Go to payment').click()

  await button(page, 'Change').click()
  await button(page, 'Confirm').click()
  await fillInCard(page, { cardNumber: testCards.declined, firstName: 'Napat' })
  await page.getByTestId('creditCardForm.agreementCheckbox').check()
  await button(page, 'Pay 99 THB').click()
  await expect(page.getByTestId('notice')).toContainText('bank declined the payment')
  expect(sandbox.controls.requests(buyCall)[0]?.body).toMatchObject({ paymentDetail: { shouldSaveCreditCard: true } })
  await page.getByTestId('creditCard.cardNumber').fill(testCards.mastercard)
  await page.getByTestId('creditCard.saveCard').click()
  sandbox.controls.addFaults({ path: buyCall, loseResponse: true, status: 504, times: 1 })
  await button(page, 'Pay 99 THB').click()
  await expect(page.getByText('Card ending in 4444')).toBeVisible()
  await expect(page.getByText('99 THB', { exact: true }).last()).toBeVisible()
  expect(await cameraApp.phone((phone) => phone.back())).toBe(false)
  await button(page, 'Back to the camera').click()
  await expect(button(page, '10 scans left')).toBeVisible()

  await button(page, 'Buy scans').click()
  await button(page, 'Go to payment').click()
  // The first payment has not saved the new card.
  await expect(page.getByText('Card ending in 0123')).toBeVisible()
  await button(page, 'Pay 249 THB').dblclick()
  await button(page, 'Back to the camera').click()
  await button(page, '40 scans left').click()
  await expect(page.getByRole('heading', { name: 'My scan packages' })).toBeVisible()
  await expect(page.getByText('Successful')).toHaveCount(2)
  await expect(page.getByText('249 THB', { exact: true })).toBeVisible()
  await expect(page.getByText('Failed')).toHaveCount(1)
})

testWithMenu(
  'offers a retry if a menu scan fails or finds no dishes, or if the server is busy',
  async ({ cameraApp, sandbox }) => {
    const page = await openCamera(cameraApp)
    await page.getByTestId('scan_shutter').click()
    await expect(button(page, 'Find my dishes')).toBeEnabled()
    await cameraApp.phone((phone) => phone.offline(true))
    await button(page, 'Find my dishes').click()
    await expect(page.getByText('No scan was used')).toBeVisible()
    await cameraApp.phone((phone) => phone.offline(false))
    sandbox.controls.addFaults({ path: uploadCall, status: 502, times: 1 })
    await button(page, 'Send again').click()
    await expect(page.getByText('you may use two scans')).toBeVisible()
    sandbox.controls.addFaults({ path: '/api/ai/food-suggest/result', status: 502 })
    await button(page, 'Send again').last().click()
    await button(page, 'Keep waiting').click()
    await cameraApp.phone((phone) => phone.offline(true))
    await button(page, 'Back to the camera').click()
    await expect(page.getByTestId('scan_outcome').last()).toContainText('Something went wrong')
    await button(page, 'Close').last().click()

    await page.getByTestId('scan_shutter').click()
    await cameraApp.phone((phone) => phone.offline(false))
    sandbox.controls.clearFaults()
    await button(page, 'Try again').click()
    sandbox.controls.changeState({ scanResults: ['PARTIAL', 'NO_DISH'] })
    await button(page, 'Find my dishes').click()
    await expect(page.getByText('We found no dishes')).toBeVisible()
    await button(page, 'Try again').click()
    await expect(page.getByTestId('scan_shutter')).toBeEnabled()

    await page.getByTestId('scan_shutter').click()
    sandbox.controls.addFaults({ path: uploadCall, body: { status: 'error', code: 'RATE_LIMIT_EXCEEDED' }, times: 1 })
    await button(page, 'Find my dishes').click()
    await expect(page.getByText('The kitchen is busy')).toBeVisible()
  },
)

testWithMenu('returns to the photo of the menu when the user cancels a slow upload', async ({ cameraApp, sandbox }) => {
  await cameraApp.page.setViewportSize({ width: 320, height: 568 })
  const page = await openCamera(cameraApp)
  const preview = await page.getByTestId('scan_window').boundingBox()
  const scansLeft = await page.getByTestId('scan_credits').boundingBox()
  expect(scansLeft?.y).toBeGreaterThan((preview?.y ?? 0) + (preview?.height ?? 0))

  await page.getByTestId('scan_shutter').click()
  const release = sandbox.controls.hold(uploadCall)
  await button(page, 'Find my dishes').click()
  await expect(page.getByTestId('progress_dialog')).toBeVisible()
  await cameraApp.phone((phone) => phone.back())
  await expect(page.getByTestId('progress_dialog')).toHaveCount(0)
  await expect(page.getByTestId('scan_lost')).toBeVisible()
  release()
  await cameraApp.phone((phone) => phone.back())
  await cameraApp.phone((phone) => phone.back())
  await expect(page.getByTestId('scan_shutter')).toBeEnabled()
})

testWithMenu(
  'opens the packages of menu scans from a link, and asks for camera access when the user goes back',
  async ({ cameraApp }) => {
    const { page } = cameraApp
    await page.addInitScript(() => {
      navigator.mediaDevices.getUserMedia = async () => {
        throw new DOMException('Permission denied', 'NotAllowedError')
      }
    })
    await cameraApp.signIn(member)
    await cameraApp.open({ link: 'velmordna://app/velmor-scan/package' })
    await expect(page.getByText(/Photos are deleted after 30 days/)).toBeVisible()
    await button(page, 'Accept and continue').click()
    await expect(page.getByRole('radio', { name: /30 scans/ })).toBeChecked()
    await cameraApp.phone((phone) => phone.back())
    await expect(button(page, 'Allow the camera')).toBeVisible()
    await expect(page.getByTestId('scan_shutter')).toBeDisabled()
    await page.evaluate(() => Reflect.deleteProperty(navigator.mediaDevices, 'getUserMedia'))
    await button(page, 'Allow the camera').click()
    await expect(page.getByTestId('scan_shutter')).toBeEnabled()
    await button(page, 'Close the camera').click()
    await cameraApp.expectScreen('dashboard_page')
  },
)

/** Returns how much the colors of the photo and the preview differ, from 0 to 255. */
async function differenceFrom(photo: HTMLElement | SVGElement, preview: string): Promise<number> {
  const pixelsOf = async (source: string) => {
    const image = new Image()
    image.src = source
    await image.decode()
    const canvas = new OffscreenCanvas(120, 150)
    const drawing = canvas.getContext('2d')
    // Leave out the frame around the picture.
    const [x, y] = [image.width * 0.04, image.height * 0.04]
    drawing?.drawImage(image, x, y, image.width - 2 * x, image.height - 2 * y, 0, 0, 120, 150)
    return [...(drawing?.getImageData(0, 0, 120, 150).data ?? [])]
  }
  const [photoColors, previewColors] = await Promise.all([
    pixelsOf((photo as HTMLImageElement).src),
    pixelsOf(`data:image/png;base64,${preview}`),
  ])
  const differences = photoColors.map((value, index) => Math.abs(value - (previewColors[index] ?? 0)))
  return differences.reduce((sum, difference) => sum + difference, 0) / differences.length
}

test('shows guests a sign-in button instead of the profile switch above the recommended dishes', async ({
  app,
  page,
}) => {
  await app.startAsGuest()
  await app.openExample('menu_scan/Dishes', 'dna', 'th')
  await expect(page.getByTestId('scan_person')).toHaveAttribute('aria-label', 'ผู้เยี่ยมชม')
  await button(page, 'เข้าสู่ระบบ').click()
  await expect(page.getByRole('textbox', { name: 'อีเมล' })).toBeVisible()
})
