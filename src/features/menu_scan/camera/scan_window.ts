import type { PhotoPart, PhotoSize } from '../../../platform/photo_size'

/*
 * The member frames the menu in a window of the screen, and just that is to be read. All numbers are shares: those of the
 * window of the screen, those of the band of the camera's picture.
 */

const side = { left: 0.105, width: 0.79 }
const band = { ...side, top: 0.35, height: 0.53 }
export const scanWindow = { ...side, top: 0.28, height: 0.45 }

/** Where the camera's picture has to lie, as wide as the screen, so that the band is what shows in the window. */
const pictureHeight = scanWindow.height / band.height
export const cameraPicture = { top: scanWindow.top - band.top * pictureHeight, height: pictureHeight }

const percent = (share: number) => `${share * 100}%` as const
/** The same for views that stand in the window. */
export const bandOfPicture = {
  left: percent(band.left),
  top: percent(band.top),
  width: percent(band.width),
  height: percent(band.height),
} as const

/** The part of a photo that lay in the window. The picture shows all of a photo but what sticks out on two sides. */
export function partInWindow(photo: PhotoSize, screen: PhotoSize): PhotoPart {
  const picture = { width: screen.width, height: screen.height * cameraPicture.height }
  const scale = Math.max(picture.width / photo.width, picture.height / photo.height)
  const shown = { width: picture.width / scale, height: picture.height / scale }
  return {
    originX: Math.trunc((photo.width - shown.width) / 2 + shown.width * band.left),
    originY: Math.trunc((photo.height - shown.height) / 2 + shown.height * band.top),
    width: Math.trunc(shown.width * band.width),
    height: Math.trunc(shown.height * band.height),
  }
}
