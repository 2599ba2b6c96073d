import { appendFile, type LocalFile } from '../platform/file_upload'

const extensions = ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'heic']

export async function photoForm(photo: LocalFile): Promise<FormData> {
  // The error is logged, so it must not contain the rest of the file name.
  const extension = /\.(\w{1,4})$/.exec(photo.name)?.[1] ?? ''
  if (!extensions.includes(extension)) throw new Error(`File Extension not valid ${extension}`)
  const form = new FormData()
  await appendFile(form, 'file', photo, `image/${extension}`)
  return form
}
