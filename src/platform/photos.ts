import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'
import { mayUseCamera } from './camera_permission'
import type { LocalFile } from './file_upload'
import { textStore } from './text_store'

export type PhotoSource = 'gallery' | 'camera'

/** Under this name the phone keeps for what a photo is being picked. */
const PURPOSE = 'photo_purpose'

/**
 * Opens the photos of the phone, or its camera. Null: the user has thought better of it. Android may stop the app
 * meanwhile; the photo then comes back to `takeLostPhoto`, under the same purpose, such as "comment 17".
 */
export async function pickPhoto(source: PhotoSource, purpose: string): Promise<LocalFile | 'refused' | null> {
  if (source === 'camera' && !(await mayUseCamera())) return 'refused'
  await textStore.write(PURPOSE, purpose).catch(() => {})
  const { assets } = await (source === 'camera' ? launchCameraAsync() : launchImageLibraryAsync())
  await textStore.remove(PURPOSE).catch(() => {})
  return assets?.[0] ? makeJpeg(assets[0]) : null
}

/** The photo that was picked for this when the system stopped the app. */
export async function takeLostPhoto(purpose: string): Promise<LocalFile | null> {
  if (textStore.read(PURPOSE) !== purpose) return null
  await textStore.remove(PURPOSE)
  const result = await getPendingResultAsync()
  const [photo] = (result && 'assets' in result && result.assets) || []
  return photo ? makeJpeg(photo) : null
}

/** In pixels: enough for any screen, and to read a small text. */
const LONGEST_SIDE = 2048

/** As every server takes it: upright, not too large, and without the place where it was taken. */
async function makeJpeg({ uri, width, height }: ImagePickerAsset): Promise<LocalFile> {
  const photo = ImageManipulator.manipulate(uri)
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
