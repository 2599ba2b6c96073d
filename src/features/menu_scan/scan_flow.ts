import type { VelmorScanBloc } from './velmor_scan_bloc'

interface ScanFlow {
  readonly bloc: VelmorScanBloc
  /** True if a link has opened the camera page. The dashboard then opens when the user leaves the scan. */
  readonly isFromLink: boolean
}

let flows: readonly ScanFlow[] = []

/** Shares the bloc of the camera page with the pages that open above it. */
export function beginScan(bloc: VelmorScanBloc, isFromLink: boolean): void {
  flows = [...openFlows(), { bloc, isFromLink }]
}

export const currentScan = (): ScanFlow | undefined => openFlows().at(-1)

const openFlows = (): readonly ScanFlow[] => flows.filter(({ bloc }) => !bloc.isClosed)
