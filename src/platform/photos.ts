import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'
import { requestCameraAccess } from './camera_permission'
import type { LocalFile } from './file_upload'
import { makeJpeg } from './make_jpeg'
import { textStore } from './text_store'

export type PhotoSource = 'gallery' | 'camera'

const PURPOSE_KEY = 'photo_purpose'

/**
 * Opens the photo gallery or the camera. Resolves to null if the user cancels, and to 'refused' if the app may not use
 * the camera. Android may stop the app while the user picks a photo. After the restart, the page can get this photo
 * from `takeLostPhoto`.
 *
 * @param purpose Identifies the use of the photo, such as "comment 17". Pass the same text to `takeLostPhoto`.
 */
export async function pickPhoto(source: PhotoSource, purpose: string): Promise<LocalFile | 'refused' | null> {
  if (source === 'camera' && !(await requestCameraAccess())) return 'refused'
  await textStore.write(PURPOSE_KEY, purpose).catch(() => {})
  const { assets } = await (source === 'camera' ? launchCameraAsync() : launchImageLibraryAsync())
  await textStore.remove(PURPOSE_KEY).catch(() => {})
  return assets?.[0] ? jpegOf(assets[0]) : null
}

/**
 * Returns the photo that `pickPhoto` could not return because Android had stopped the app. Each photo is returned only
 * once.
 */
export async function takeLostPhoto(purpose: string): Promise<LocalFile | null> {
  if (textStore.read(PURPOSE_KEY) !== purpose) return null
  await textStore.remove(PURPOSE_KEY)
  const result = await getPendingResultAsync()
  const [photo] = (result && 'assets' in result && result.assets) || []
  return photo ? jpegOf(photo) : null
}

const jpegOf = ({ uri, width, height }: ImagePickerAsset): Promise<LocalFile> =>
  makeJpeg({ source: uri, width, height })
