import { drawQrCode } from '../sandbox/drawings/qr_code'
import { expect, test } from './app'
import { openBrowserWithCamera } from './camera'

test('reads a QR code, then closes the camera', async ({ sandbox, page }, testInfo) => {
  const cameraPage = await openBrowserWithCamera(drawQrCode('https://velmor.example/coupon/SUMMER'), page, testInfo)
  await cameraPage.goto(`http://localhost:${sandbox.port}/gallery/offers/Scanner`)
  await expect(cameraPage).toHaveTitle('Read: https://velmor.example/coupon/SUMMER')
  await expect(cameraPage.getByTestId('scanner')).toBeHidden()
})
