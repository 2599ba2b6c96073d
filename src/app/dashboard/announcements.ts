import { useIsFocused } from '@react-navigation/native'
import { useEffect, useRef, useSyncExternalStore } from 'react'
import type { Announcement } from '../../api/notifications/announcement'
import { wait } from '../../core/wait'
import {
  CreateAnnouncementHistoryEvent,
  type DashboardBloc,
  dialogAnnouncementContents,
  velmorScanTooltip,
} from '../../state/dashboard_bloc'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { useBlocState } from '../../ui/bloc_hooks'
import { onDialogsChanged, openDialogs } from '../../ui/dialogs/dialog_stack'
import { useShowCase } from '../../ui/feature_tour/show_case_widget'
import { aboutAnnouncement } from './about_announcement'

/** The step of the feature tour that points at the scan of menus. */
export const navigationBarVelmorScanKey = 'navigation_bar_velmor_scan'

/** Tells once what the operator has to say, as soon as nothing else lies over the dashboard: by a tour or by dialogs. */
export function useAnnouncements(dashboard: DashboardBloc): void {
  const tour = useShowCase()
  const announcements = useBlocState(dashboard, (state) => state.announcementsContent)
  const isFree = useSyncExternalStore(onDialogsChanged, openDialogs).length === 0
  const isInFront = useIsFocused()
  const hasBegun = useRef(false)

  useEffect(() => {
    if (announcements.length === 0 || !isFree || !isInFront || hasBegun.current) return
    let isLate = false
    void wait(600).then(() => {
      if (isLate) return
      hasBegun.current = true
      const tooltip = velmorScanTooltip(dashboard.state)
      if (tooltip) {
        void analyticsRepository.logEvent('view_velmor_scan_tooltip', aboutAnnouncement(tooltip))
        tour.startShowCase([navigationBarVelmorScanKey])
      } else {
        // The last one lies on top.
        void showDialogs(dashboard, [...dialogAnnouncementContents(dashboard.state)].reverse())
      }
    })
    return () => {
      isLate = true
    }
  }, [announcements, isFree, isInFront, dashboard, tour])
}

/** The user has tapped what the tour points at, or closed the tour; then the dialogs follow. */
export function leaveTour(dashboard: DashboardBloc, event: 'tap_velmor_scan_from_tooltip' | 'tap_close_tooltip'): void {
  const tooltip = velmorScanTooltip(dashboard.state)
  if (tooltip) markAsSeen(dashboard, tooltip, event)
  if (event === 'tap_close_tooltip') void showDialogs(dashboard, dialogAnnouncementContents(dashboard.state))
}

async function showDialogs(dashboard: DashboardBloc, announcements: readonly Announcement[]): Promise<void> {
  if (announcements.length === 0) return
  const { showAnnouncementDialog } = await import('./announcement_dialog')
  for (const announcement of announcements) {
    const isSeen = await showAnnouncementDialog(announcement)
    if (dashboard.isClosed) return // it went together with the dashboard
    if (isSeen) markAsSeen(dashboard, announcement, 'tap_close_announcement_dialog')
  }
}

function markAsSeen(dashboard: DashboardBloc, announcement: Announcement, event: string): void {
  if (announcement.id === null) return
  void analyticsRepository.logEvent(event, aboutAnnouncement(announcement))
  dashboard.add(new CreateAnnouncementHistoryEvent({ announcementId: announcement.id }))
}
