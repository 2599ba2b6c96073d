/** A file on the phone, such as a picked photo. */
export interface LocalFile {
  readonly uri: string
  /** With its extension, by which the server knows the kind. */
  readonly name: string
}

/** The body of an upload: a form with the file in its field "file". */
export async function uploadForm({ uri, name }: LocalFile, mediaType: string): Promise<FormData> {
  const form = new FormData()
  // The phone reads the file itself when it sends the form.
  form.append('file', { uri, name, type: mediaType } as unknown as Blob)
  return form
}
