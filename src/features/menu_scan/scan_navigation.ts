import { useState } from 'react'
import { tabOfIndex } from '../../state/dashboard_tabs'
import { openTab } from '../../ui/navigation/go_home'
import { canPop, pop, popUntil } from '../../ui/navigation/navigation'
import { currentScan } from './scan_flow'
import type { VelmorScanBloc } from './velmor_scan_bloc'

export function useScan(): VelmorScanBloc {
  const [flow] = useState(currentScan)
  if (!flow) throw new Error('The camera page is not open')
  return flow.bloc
}

export const backToCamera = (): void => popUntil((route) => route === '/velmor-scan')

export function closeCamera(): void {
  if (canPop() && !currentScan()?.isFromLink) pop()
  else openDashboard()
}

/** Returns to the dashboard. */
export function leaveScan(): void {
  if (currentScan()?.isFromLink) openDashboard()
  else popUntil(() => false)
}

const openDashboard = () => openTab(tabOfIndex())
