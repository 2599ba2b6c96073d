import { drawQrCode } from '../sandbox/drawings/qr_code'
import { expect, test } from './app'
import { openBrowserWithCamera } from './camera'

test('can be closed if the user has refused access to the camera', async ({ app, page }) => {
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = async () => {
      throw new DOMException('Permission denied', 'NotAllowedError')
    }
  })
  await app.openExample('offers/Scanner')
  await expect(page.getByRole('button', { name: 'Allow the camera' })).toBeVisible()
  await page.getByTestId('scanner').getByTestId('back_button').click()
  await expect(page.getByTestId('scanner')).toBeHidden()
})

test('reads a QR code, then closes the camera', async ({ sandbox, page }, testInfo) => {
  const cameraPage = await openBrowserWithCamera(drawQrCode('https://velmor.example/coupon/SUMMER'), page, testInfo)
  await cameraPage.goto(`http://localhost:${sandbox.port}/gallery/offers/Scanner`)
  await expect(cameraPage).toHaveTitle('Read: https://velmor.example/coupon/SUMMER')
  await expect(cameraPage.getByTestId('scanner')).toBeHidden()
})
