import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'
import { mayUseCamera } from './camera_permission'
import type { LocalFile } from './file_upload'
import { makeJpeg } from './make_jpeg'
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
  return assets?.[0] ? jpegOf(assets[0]) : null
}

/** The photo that was picked for this when the system stopped the app. */
export async function takeLostPhoto(purpose: string): Promise<LocalFile | null> {
  if (textStore.read(PURPOSE) !== purpose) return null
  await textStore.remove(PURPOSE)
  const result = await getPendingResultAsync()
  const [photo] = (result && 'assets' in result && result.assets) || []
  return photo ? jpegOf(photo) : null
}

const jpegOf = ({ uri, width, height }: ImagePickerAsset): Promise<LocalFile> =>
  makeJpeg({ source: uri, width, height })
