import type { LocalFile } from './file_upload'

export async function appendFile(
  form: FormData,
  field: string,
  { uri, name }: LocalFile,
  mediaType: string,
): Promise<void> {
  const content = await fetch(uri).then((file) => file.arrayBuffer())
  form.append(field, new Blob([content], { type: mediaType }), name)
}
