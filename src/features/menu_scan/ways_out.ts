import { useState } from 'react'
import { tabOfIndex } from '../../state/dashboard_tabs'
import { openTab } from '../../ui/navigation/go_home'
import { canPop, pop, popUntil } from '../../ui/navigation/navigation'
import { currentScan } from './scan_flow'
import type { VelmorScanBloc } from './velmor_scan_bloc'

/** The controller that all pages of a scan share. */
export function useScan(): VelmorScanBloc {
  const [flow] = useState(currentScan)
  if (!flow) throw new Error('no scan has begun')
  return flow.bloc
}

/** Closes whatever lies above the camera. */
export const backToCamera = (): void => popUntil((name) => name === 'camera_overlay_page')

/** Closes the camera. */
export function closeCamera(): void {
  if (canPop() && !currentScan()?.isFromLink) pop()
  else openDashboard()
}

/** Closes all pages of the scan, and what has led to them. */
export function leaveScan(): void {
  if (currentScan()?.isFromLink) openDashboard()
  else popUntil(() => false)
}

const openDashboard = () => openTab(tabOfIndex())
