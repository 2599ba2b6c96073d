import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { resettableState } from './resettable_state'

const uploads = resettableState(() => ({
  filesByPath: new Map<string, File>(),
}))

export function storeUpload(folder: string, file: File): string {
  const path = `/cdn/${folder}/${randomUUID()}-${encodeURIComponent(file.name)}`
  uploads.filesByPath.set(path, file)
  return path
}

export function serveUpload(c: Context): Response | Promise<Response> {
  const upload = uploads.filesByPath.get(new URL(c.req.url).pathname)
  return upload ? new Response(upload, { headers: { 'content-type': upload.type } }) : c.notFound()
}
