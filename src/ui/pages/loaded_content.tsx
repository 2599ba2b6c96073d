import type { ReactNode } from 'react'
import type { ApiStatus } from '../../api/reply'
import { DNALoading } from '../pictures/dna_loading'
import { ServerNotResponseWidget } from './server_not_response_widget'

interface LoadedContentProps<Data> {
  readonly status: ApiStatus
  /** What the children draw; null while it is not there. */
  readonly data?: Data | null
  readonly onReload: () => void
  readonly children: (data: Data) => ReactNode
}

/** What a page shows of the servers: that it is on its way, that it did not come, or the content itself. */
export function LoadedContent<Data>({ status, data, onReload, children }: LoadedContentProps<Data>) {
  if (status === 'initial' || status === 'inProgress') return <DNALoading />
  if (status === 'failure' || data === null) return <ServerNotResponseWidget onReload={onReload} />
  return children(data as Data)
}
