export interface LocalFile {
  readonly uri: string
  /** Must include the extension, such as ".jpeg", because the server derives the file type from it. */
  readonly name: string
}

export async function appendFile(
  form: FormData,
  field: string,
  { uri, name }: LocalFile,
  mediaType: string,
): Promise<void> {
  // React Native accepts this object instead of a `Blob`. It reads the file from `uri` when it sends the form.
  form.append(field, { uri, name, type: mediaType } as unknown as Blob)
}
