import type { VelmorScanBloc } from './velmor_scan_bloc'

interface ScanFlow {
  readonly bloc: VelmorScanBloc
  readonly isFromLink: boolean
}

let flows: readonly ScanFlow[] = []

/** Lets the next pages of the scan use the bloc of the camera page. */
export function beginScan(bloc: VelmorScanBloc, isFromLink: boolean): void {
  flows = [...openFlows(), { bloc, isFromLink }]
}

export const currentScan = (): ScanFlow | undefined => openFlows().at(-1)

const openFlows = (): readonly ScanFlow[] => flows.filter(({ bloc }) => !bloc.isClosed)
