import type { ReactNode } from 'react'
import type { ApiStatus } from '../../api/reply'
import { DNALoading } from '../pictures/dna_loading'
import { ServerNotResponseWidget } from './server_not_response_widget'

interface LoadedContentProps {
  readonly status: ApiStatus
  readonly onReload: () => void
  readonly children: ReactNode
}

/** What a page shows of the servers: that it is on its way, that it did not come, or the content itself. */
export function LoadedContent({ status, onReload, children }: LoadedContentProps) {
  if (status === 'failure') return <ServerNotResponseWidget onReload={onReload} />
  return status === 'success' ? children : <DNALoading />
}
