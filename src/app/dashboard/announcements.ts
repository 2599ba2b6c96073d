import { useEffect, useRef } from 'react'
import type { Announcement } from '../../api/notifications/announcement'
import {
  CreateAnnouncementHistoryEvent,
  type DashboardBloc,
  dialogAnnouncementContents,
  velmorScanTooltip,
} from '../../state/dashboard_bloc'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { useBlocState } from '../../ui/bloc_hooks'
import { useShowCase } from '../../ui/feature_tour/show_case_widget'
import { announcementParameters } from './announcement_parameters'
import type { EnqueueDialog } from './dialog_queue'

export const navigationBarVelmorScanKey = 'navigation_bar_velmor_scan'

export function useAnnouncements(dashboard: DashboardBloc, enqueueDialog: EnqueueDialog): void {
  const tour = useShowCase()
  const announcements = useBlocState(dashboard, (state) => state.announcementsContent)
  const hasStarted = useRef(false)

  useEffect(() => {
    if (announcements.length === 0 || hasStarted.current) return
    return enqueueDialog(600, () => {
      hasStarted.current = true
      const tooltip = velmorScanTooltip(dashboard.state)
      if (!tooltip) return showDialogs(dashboard, [...dialogAnnouncementContents(dashboard.state)].reverse())
      void analyticsRepository.logEvent('view_velmor_scan_tooltip', announcementParameters(tooltip))
      // After the tour, `onTourClosed` shows the dialogs.
      tour.startShowCase([navigationBarVelmorScanKey])
    })
  }, [announcements, dashboard, enqueueDialog, tour])
}

export function onTourTargetTapped(dashboard: DashboardBloc): void {
  const tooltip = velmorScanTooltip(dashboard.state)
  if (tooltip) markAsSeen(dashboard, tooltip, 'tap_velmor_scan_from_tooltip')
}

export function onTourClosed(dashboard: DashboardBloc, enqueueDialog: EnqueueDialog): void {
  const tooltip = velmorScanTooltip(dashboard.state)
  if (tooltip) markAsSeen(dashboard, tooltip, 'tap_close_tooltip')
  enqueueDialog(0, () => showDialogs(dashboard, dialogAnnouncementContents(dashboard.state)))
}

async function showDialogs(dashboard: DashboardBloc, announcements: readonly Announcement[]): Promise<void> {
  if (announcements.length === 0) return
  const { showAnnouncementDialog } = await import('./announcement_dialog')
  for (const announcement of announcements) {
    // Save the announcement as seen before its link opens. The link may open a new dashboard, which would show the
    // announcement again.
    const isSeen = await showAnnouncementDialog(announcement, () => saveAsSeen(dashboard, announcement))
    if (dashboard.isClosed) return
    if (isSeen) markAsSeen(dashboard, announcement, 'tap_close_announcement_dialog')
  }
}

function markAsSeen(dashboard: DashboardBloc, announcement: Announcement, event: string): void {
  if (announcement.id !== null) void analyticsRepository.logEvent(event, announcementParameters(announcement))
  saveAsSeen(dashboard, announcement)
}

function saveAsSeen(dashboard: DashboardBloc, { id }: Announcement): void {
  if (id !== null) dashboard.add(new CreateAnnouncementHistoryEvent({ announcementId: id }))
}
