import { createContext, type ReactNode, useContext } from 'react'
import type { DashboardBloc } from '../state/dashboard_bloc'
import type { Shareable, TabController, TabControllers } from '../state/tab_controllers'

export const DashboardContext = createContext<TabControllers | null>(null)

/** Announcement that the first two tabs show at the top of their scrolling content. */
export const TabBannerContext = createContext<ReactNode>(null)

export function useTabControllers(): TabControllers {
  const controllers = useContext(DashboardContext)
  if (!controllers) throw new Error('useTabControllers works only inside the tabs of the dashboard')
  return controllers
}

export const useDashboard = (): DashboardBloc => useTabControllers().dashboard

export function useTabController<Kind extends Shareable<Kind>>(controller: TabController<Kind>): Kind {
  return useTabControllers().get(controller)
}
