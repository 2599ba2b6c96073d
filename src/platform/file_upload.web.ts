import type { LocalFile } from './file_upload'

export async function uploadForm({ uri, name }: LocalFile, mediaType: string): Promise<FormData> {
  const content = await fetch(uri).then((file) => file.arrayBuffer())
  const form = new FormData()
  form.append('file', new Blob([content], { type: mediaType }), name)
  return form
}
