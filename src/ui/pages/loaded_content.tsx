import type { ReactNode } from 'react'
import type { ApiStatus } from '../../api/reply'
import { DNALoading } from '../pictures/dna_loading'
import { ServerNotResponseWidget } from './server_not_response_widget'

interface Progress {
  readonly status: ApiStatus
  /** Why the server refuses; without it, the connection is to blame. */
  readonly errorMessage?: string
  readonly onReload: () => void
}

/** A page that draws what the servers have sent gets it from here, and need not ask whether it is there. */
type Content<Data> =
  | { readonly data: Data | null | undefined; readonly children: (data: Data) => ReactNode }
  | { readonly data?: never; readonly children: () => ReactNode }

/** What a page shows of the servers: that it is on its way, that it did not come, or the content itself. */
export function LoadedContent<Data>({ status, errorMessage, onReload, ...content }: Progress & Content<Data>) {
  if (status === 'initial' || status === 'inProgress') return <DNALoading />
  if (status === 'success') {
    if (!('data' in content)) return content.children()
    if (content.data != null) return content.children(content.data)
  }
  return <ServerNotResponseWidget message={errorMessage} onReload={onReload} />
}
