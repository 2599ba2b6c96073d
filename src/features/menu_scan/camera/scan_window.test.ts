import { cameraPicture, partInWindow, scanWindow } from './scan_window'

test.each([
  ['a phone', { width: 390, height: 844 }, { width: 3000, height: 4000 }],
  ['a short phone', { width: 375, height: 667 }, { width: 3000, height: 4000 }],
  ['a tablet', { width: 820, height: 1180 }, { width: 3000, height: 4000 }],
  ['a phone with a tall photo', { width: 412, height: 915 }, { width: 2160, height: 3840 }],
  ['a phone with a landscape photo', { width: 390, height: 844 }, { width: 1280, height: 720 }],
])('crops the photo to the scan window on %s', (_, screen, photo) => {
  const part = partInWindow(photo, screen)
  // Convert the cropped area back to screen coordinates.
  const picture = { width: screen.width, height: screen.height * cameraPicture.height }
  const scale = Math.max(picture.width / photo.width, picture.height / photo.height)
  const left = (part.originX - photo.width / 2) * scale + picture.width / 2
  const top = (part.originY - photo.height / 2) * scale + picture.height / 2 + screen.height * cameraPicture.top
  const expectClose = (value: number, share: number, size: number) =>
    expect(Math.abs(value - share * size)).toBeLessThan(2)
  expectClose(left, scanWindow.left, screen.width)
  expectClose(top, scanWindow.top, screen.height)
  expectClose(part.width * scale, scanWindow.width, screen.width)
  expectClose(part.height * scale, scanWindow.height, screen.height)
})
