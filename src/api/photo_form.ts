import { appendFile, type LocalFile } from '../platform/file_upload'

const extensions = ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'heic']

export async function photoForm(photo: LocalFile): Promise<FormData> {
  const extension = photo.name.replace(/.*\./, '')
  if (!extensions.includes(extension)) throw new Error(`File Extension not valid ${extension}`)
  const form = new FormData()
  await appendFile(form, 'file', photo, `image/${extension}`)
  return form
}
