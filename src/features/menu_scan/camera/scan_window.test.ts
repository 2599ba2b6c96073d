import { cameraPicture, partInWindow, scanWindow } from './scan_window'

test.each([
  ['a phone', { width: 390, height: 844 }, { width: 3000, height: 4000 }],
  ['a short phone', { width: 375, height: 667 }, { width: 3000, height: 4000 }],
  ['a tablet', { width: 820, height: 1180 }, { width: 3000, height: 4000 }],
  ['a phone with a long photo', { width: 412, height: 915 }, { width: 2160, height: 3840 }],
  ['a webcam', { width: 390, height: 844 }, { width: 1280, height: 720 }],
])('on %s the photo is cut where the window was', (_, screen, photo) => {
  const part = partInWindow(photo, screen)
  // Back from the photo to the screen, as the picture is drawn there.
  const picture = { width: screen.width, height: screen.height * cameraPicture.height }
  const scale = Math.max(picture.width / photo.width, picture.height / photo.height)
  const left = (part.originX - photo.width / 2) * scale + picture.width / 2
  const top = (part.originY - photo.height / 2) * scale + picture.height / 2 + screen.height * cameraPicture.top
  const close = (value: number, share: number, size: number) => expect(Math.abs(value - share * size)).toBeLessThan(2)
  close(left, scanWindow.left, screen.width)
  close(top, scanWindow.top, screen.height)
  close(part.width * scale, scanWindow.width, screen.width)
  close(part.height * scale, scanWindow.height, screen.height)
})
