import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import type { LocalFile } from './file_upload'
import { LARGE, type PhotoPart, type PhotoSize } from './photo_size'

interface Photo extends PhotoSize {
  readonly source: Parameters<typeof ImageManipulator.manipulate>[0]
  /** All of it when left out. */
  readonly part?: PhotoPart
  readonly longestSide?: number
}

/** As every server takes it: upright, not too large, and without the place where it was taken. */
export async function makeJpeg({ source, part, longestSide = LARGE, ...size }: Photo): Promise<LocalFile> {
  const { width, height } = part ?? size
  const photo = ImageManipulator.manipulate(source)
  if (part) photo.crop({ ...part })
  if (Math.max(width, height) > longestSide) {
    photo.resize(width > height ? { width: longestSide } : { height: longestSide })
  }
  const drawn = await photo.renderAsync()
  const saved = await drawn.saveAsync({ format: SaveFormat.JPEG, compress: 0.85 })
  // A photo takes much memory, which nobody else gives back in time.
  drawn.release()
  photo.release()
  return { uri: saved.uri, name: 'photo.jpeg' }
}
