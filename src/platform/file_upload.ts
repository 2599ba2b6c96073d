/** A file on the phone, such as a picked photo. */
export interface LocalFile {
  readonly uri: string
  /** With its extension, by which the server knows the kind. */
  readonly name: string
}

/** Puts a file into a form that is to be sent. */
export async function appendFile(
  form: FormData,
  field: string,
  { uri, name }: LocalFile,
  mediaType: string,
): Promise<void> {
  // The phone reads the file itself when it sends the form.
  form.append(field, { uri, name, type: mediaType } as unknown as Blob)
}
