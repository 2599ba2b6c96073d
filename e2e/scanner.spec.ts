import { drawQrCode } from '../sandbox/drawings/pictures'
import { expect, test } from './app'
import { openBrowserWithCamera } from './camera'

test('reads a QR code, then closes the camera', async ({ sandbox, page }, testInfo) => {
  const phone = await openBrowserWithCamera(drawQrCode('https://velmor.example/coupon/SUMMER'), page, testInfo)
  await phone.goto(`http://localhost:${sandbox.port}/gallery/offers/Scanner`)
  await expect(phone).toHaveTitle('Read: https://velmor.example/coupon/SUMMER')
  await expect(phone.getByTestId('scanner')).toBeHidden()
})
