import type { PhotoPart, PhotoSize } from '../../../platform/photo_size'

/*
 * The user places the menu inside a frame, the scan window. The app crops the photo to this frame.
 *
 * All numbers are fractions: 0.28 means 28 %. `scanWindow` is relative to the screen, and `windowInPicture` is relative
 * to the live picture of the camera.
 */

const horizontal = { left: 0.105, width: 0.79 }
const windowInPicture = { ...horizontal, top: 0.35, height: 0.53 }
export const scanWindow = { ...horizontal, top: 0.28, height: 0.45 }

const pictureHeight = scanWindow.height / windowInPicture.height
/** Position of the live picture on the screen. The picture is as wide as the screen. */
export const cameraPicture = { top: scanWindow.top - windowInPicture.top * pictureHeight, height: pictureHeight }

const percent = (share: number) => `${share * 100}%` as const
/** Style of a view that fills the scan window. The parent of the view must be as large as the live picture. */
export const windowStyle = {
  left: percent(windowInPicture.left),
  top: percent(windowInPicture.top),
  width: percent(windowInPicture.width),
  height: percent(windowInPicture.height),
} as const

/** Returns the part of a photo that was visible in the scan window. */
export function partInWindow(photo: PhotoSize, screen: PhotoSize): PhotoPart {
  const picture = { width: screen.width, height: screen.height * cameraPicture.height }
  const scale = Math.max(picture.width / photo.width, picture.height / photo.height)
  const visible = { width: picture.width / scale, height: picture.height / scale }
  return {
    originX: Math.trunc((photo.width - visible.width) / 2 + visible.width * windowInPicture.left),
    originY: Math.trunc((photo.height - visible.height) / 2 + visible.height * windowInPicture.top),
    width: Math.trunc(visible.width * windowInPicture.width),
    height: Math.trunc(visible.height * windowInPicture.height),
  }
}
