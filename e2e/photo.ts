import type { Page } from '@playwright/test'

export async function choosePhoto(page: Page, name: string, content: Buffer): Promise<void> {
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Choose from your photos' }).click(),
  ])
  await chooser.setFiles({ name, mimeType: 'image/jpeg', buffer: content })
}

/** Returns a photo like those that phones take: a large JPEG file that contains a rotation and a location. */
export async function createPhoto(page: Page): Promise<Buffer> {
  const plain = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 })
    const context = canvas.getContext('2d')
    for (const [color, left] of [
      ['red', 0],
      ['blue', 2000],
    ] as const) {
      if (context) context.fillStyle = color
      context?.fillRect(left, 0, 2000, 3000)
    }
    return canvas.toDataURL('image/jpeg').split(',')[1] ?? ''
  })
  const hex = (...parts: string[]) => Buffer.from(parts.join('').replaceAll(' ', ''), 'hex')
  const exifData = hex(
    '4d4d002a 00000008 0002',
    '0112 0003 00000001 00060000', // orientation: rotate by 90° clockwise
    '8825 0004 00000001 00000026 00000000',
    '0001 0001 0002 00000002 4e000000 00000000', // location: northern latitude
  )
  const marker = Buffer.concat([Buffer.from('Exif\0\0'), exifData])
  const length = Buffer.from([0xff, 0xe1, 0, marker.length + 2])
  const photo = Buffer.from(plain, 'base64')
  return Buffer.concat([photo.subarray(0, 2), length, marker, photo.subarray(2)])
}
