import type { PhotoPart, PhotoSize } from '../../../platform/photo_size'

/*
 * The user frames the menu in a window on the screen, and the app crops the photo to this window. All numbers are
 * fractions: `scanWindow` is relative to the screen, and `band` to the camera picture.
 */

const side = { left: 0.105, width: 0.79 }
const band = { ...side, top: 0.35, height: 0.53 }
export const scanWindow = { ...side, top: 0.28, height: 0.45 }

/** The camera picture is as wide as the screen, and positioned so that its `band` is visible in the window. */
const pictureHeight = scanWindow.height / band.height
export const cameraPicture = { top: scanWindow.top - band.top * pictureHeight, height: pictureHeight }

const percent = (share: number) => `${share * 100}%` as const
/** Style of views that fill the window. Their parent is the camera picture. */
export const bandOfPicture = {
  left: percent(band.left),
  top: percent(band.top),
  width: percent(band.width),
  height: percent(band.height),
} as const

/** Returns the part of a photo that was visible in the window. The camera picture works like `contentFit="cover"`. */
export function partInWindow(photo: PhotoSize, screen: PhotoSize): PhotoPart {
  const picture = { width: screen.width, height: screen.height * cameraPicture.height }
  const scale = Math.max(picture.width / photo.width, picture.height / photo.height)
  const visible = { width: picture.width / scale, height: picture.height / scale }
  return {
    originX: Math.trunc((photo.width - visible.width) / 2 + visible.width * band.left),
    originY: Math.trunc((photo.height - visible.height) / 2 + visible.height * band.top),
    width: Math.trunc(visible.width * band.width),
    height: Math.trunc(visible.height * band.height),
  }
}
