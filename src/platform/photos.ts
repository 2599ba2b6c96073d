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
 * Lets the user take or select a photo. Resolves to null if the user cancels. If Android closes the app in the
 * meantime, `restorePhoto` returns the photo after the restart.
 *
 * @param purpose Identifies the photo, such as "comment 17". Pass the same text to `restorePhoto`.
 */
export async function pickPhoto(source: PhotoSource, purpose: string): Promise<LocalFile | 'refused' | null> {
  if (source === 'camera' && !(await requestCameraAccess())) return 'refused'
  await textStore.write(PURPOSE_KEY, purpose).catch(() => {})
  const { assets } = await (source === 'camera' ? launchCameraAsync() : launchImageLibraryAsync())
  await textStore.remove(PURPOSE_KEY).catch(() => {})
  return assets?.[0] ? jpegOf(assets[0]) : null
}

/** Returns the photo that the user picked before Android closed the app. */
export async function restorePhoto(purpose: string): Promise<LocalFile | null> {
  if (textStore.read(PURPOSE_KEY) !== purpose) return null
  await textStore.remove(PURPOSE_KEY)
  const result = await getPendingResultAsync()
  const [photo] = (result && 'assets' in result && result.assets) || []
  return photo ? jpegOf(photo) : null
}

const jpegOf = ({ uri, width, height }: ImagePickerAsset): Promise<LocalFile> =>
  makeJpeg({ source: uri, width, height })
