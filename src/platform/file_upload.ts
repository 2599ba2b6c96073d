export interface LocalFile {
  readonly uri: string
  /** The server derives the file type from the extension, such as ".jpeg". */
  readonly name: string
}

export async function appendFile(
  form: FormData,
  field: string,
  { uri, name }: LocalFile,
  mediaType: string,
): Promise<void> {
  // React Native accepts this object instead of a `Blob`.
  form.append(field, { uri, name, type: mediaType } as unknown as Blob)
}
