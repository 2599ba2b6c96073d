import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { partOfWorld } from './parts'

const uploads = partOfWorld(() => ({
  /** By the path under which they are handed out. */
  files: new Map<string, File>(),
}))

/** Keeps what somebody has sent; answers its path. */
export function keepUpload(folder: string, file: File): string {
  const path = `/cdn/${folder}/${randomUUID()}-${encodeURIComponent(file.name)}`
  uploads.files.set(path, file)
  return path
}

/** Hands out the upload at the path of the call. */
export function uploadAt(c: Context): Response | Promise<Response> {
  const upload = uploads.files.get(new URL(c.req.url).pathname)
  return upload ? new Response(upload, { headers: { 'content-type': upload.type } }) : c.notFound()
}
