import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import type { LocalFile } from './file_upload'
import { LONGEST_SIDE, type PhotoSize } from './photo_size'

interface Photo extends PhotoSize {
  /** Where the part begins that is wanted; left out for all of it. */
  readonly originX?: number
  readonly originY?: number
  readonly source: Parameters<typeof ImageManipulator.manipulate>[0]
}

/** Of a photo, or a part of it. As every server takes it: upright, not too large, and without the place where it was taken. */
export async function makeJpeg({ source, width, height, originX, originY }: Photo): Promise<LocalFile> {
  const photo = ImageManipulator.manipulate(source)
  if (originX !== undefined && originY !== undefined) photo.crop({ originX, originY, width, height })
  if (Math.max(width, height) > LONGEST_SIDE) {
    photo.resize(width > height ? { width: LONGEST_SIDE } : { height: LONGEST_SIDE })
  }
  const drawn = await photo.renderAsync()
  const saved = await drawn.saveAsync({ format: SaveFormat.JPEG, compress: 0.85 })
  // A photo takes much memory, which nobody else gives back in time.
  drawn.release()
  photo.release()
  return { uri: saved.uri, name: 'photo.jpeg' }
}
