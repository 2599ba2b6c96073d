import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import type { LocalFile } from './file_upload'
import { LONGEST_SIDE, type PhotoSize } from './photo_size'

interface Photo extends PhotoSize {
  /** Upper left corner of the part to keep. If missing, the whole photo is kept. */
  readonly originX?: number
  readonly originY?: number
  readonly source: Parameters<typeof ImageManipulator.manipulate>[0]
}

/** Converts a photo to a small JPEG without metadata, such as the location. */
export async function makeJpeg({ source, width, height, originX, originY }: Photo): Promise<LocalFile> {
  const photo = ImageManipulator.manipulate(source)
  if (originX !== undefined && originY !== undefined) photo.crop({ originX, originY, width, height })
  if (Math.max(width, height) > LONGEST_SIDE) {
    photo.resize(width > height ? { width: LONGEST_SIDE } : { height: LONGEST_SIDE })
  }
  const rendered = await photo.renderAsync()
  const saved = await rendered.saveAsync({ format: SaveFormat.JPEG, compress: 0.85 })
  // Free the memory immediately, because photos are large.
  rendered.release()
  photo.release()
  return { uri: saved.uri, name: 'photo.jpeg' }
}
