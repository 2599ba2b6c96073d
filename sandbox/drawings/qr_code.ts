/*
 * Draws a text as a QR code in black on white, with a margin of four units on each side.
 */
import { qrCodeOf } from '../../src/core/qr_code'

export function drawQrCode(text: string): string {
  const { path, size } = qrCodeOf(text)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="480" viewBox="-4 -4 ${size + 8} ${size + 8}">
  <rect x="-4" y="-4" width="100%" height="100%" fill="#fff"/><path d="${path}"/>
</svg>`
}
