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
import { aboutAnnouncement } from './about_announcement'
import type { TakeTurn } from './turns'

/** The step of the feature tour that points at the scan of menus. */
export const navigationBarVelmorScanKey = 'navigation_bar_velmor_scan'

/** Tells once what the operator has to say: by a tour or by dialogs. */
export function useAnnouncements(dashboard: DashboardBloc, takeTurn: TakeTurn): void {
  const tour = useShowCase()
  const announcements = useBlocState(dashboard, (state) => state.announcementsContent)
  const hasBegun = useRef(false)

  useEffect(() => {
    if (announcements.length === 0 || hasBegun.current) return
    return takeTurn(600, () => {
      hasBegun.current = true
      const tooltip = velmorScanTooltip(dashboard.state)
      // The last one lies on top.
      if (!tooltip) return showDialogs(dashboard, [...dialogAnnouncementContents(dashboard.state)].reverse())
      void analyticsRepository.logEvent('view_velmor_scan_tooltip', aboutAnnouncement(tooltip))
      tour.startShowCase([navigationBarVelmorScanKey])
    })
  }, [announcements, dashboard, takeTurn, tour])
}

/** The user has tapped what the tour points at. */
export function followTour(dashboard: DashboardBloc): void {
  const tooltip = velmorScanTooltip(dashboard.state)
  if (tooltip) markAsSeen(dashboard, tooltip, 'tap_velmor_scan_from_tooltip')
}

/** The user has closed the tour; now the dialogs follow. */
export function closeTour(dashboard: DashboardBloc, takeTurn: TakeTurn): void {
  const tooltip = velmorScanTooltip(dashboard.state)
  if (tooltip) markAsSeen(dashboard, tooltip, 'tap_close_tooltip')
  takeTurn(0, () => showDialogs(dashboard, dialogAnnouncementContents(dashboard.state)))
}

async function showDialogs(dashboard: DashboardBloc, announcements: readonly Announcement[]): Promise<void> {
  if (announcements.length === 0) return
  const { showAnnouncementDialog } = await import('./announcement_dialog')
  for (const announcement of announcements) {
    // Where it leads, a dashboard can begin anew, which must not say the same again.
    const isSeen = await showAnnouncementDialog(announcement, () => remember(dashboard, announcement))
    if (dashboard.isClosed) return // it went together with the dashboard
    if (isSeen) markAsSeen(dashboard, announcement, 'tap_close_announcement_dialog')
  }
}

function markAsSeen(dashboard: DashboardBloc, announcement: Announcement, event: string): void {
  if (announcement.id !== null) void analyticsRepository.logEvent(event, aboutAnnouncement(announcement))
  remember(dashboard, announcement)
}

function remember(dashboard: DashboardBloc, { id }: Announcement): void {
  if (id !== null) dashboard.add(new CreateAnnouncementHistoryEvent({ announcementId: id }))
}
