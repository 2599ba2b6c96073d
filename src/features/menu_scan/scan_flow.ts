import type { VelmorScanBloc } from './velmor_scan_bloc'

interface ScanFlow {
  readonly bloc: VelmorScanBloc
  /** A link has opened the camera: the way out leads to the dashboard. */
  readonly isFromLink: boolean
}

let flows: readonly ScanFlow[] = []

/** The camera page begins a scan; the pages above it go on with that, and end with it. */
export function beginScan(bloc: VelmorScanBloc, isFromLink: boolean): void {
  flows = [...openFlows(), { bloc, isFromLink }]
}

export const currentScan = (): ScanFlow | undefined => openFlows().at(-1)

const openFlows = (): readonly ScanFlow[] => flows.filter(({ bloc }) => !bloc.isClosed)
