import { createContext, useContext } from 'react'
import type { DashboardBloc } from '../state/dashboard_bloc'
import type { Shareable, TabController, TabControllers } from '../state/tab_controllers'

export const DashboardContext = createContext<TabControllers | null>(null)

export function useTabControllers(): TabControllers {
  const controllers = useContext(DashboardContext)
  if (!controllers) throw new Error('Only the tabs of the dashboard have its controllers')
  return controllers
}

/** The dashboard around a tab: it knows what the server has switched on, and changes the tab. */
export const useDashboard = (): DashboardBloc => useTabControllers().dashboard

/** The one controller of this kind that all tabs share. */
export function useTabController<Kind extends Shareable<Kind>>(wanted: TabController<Kind>): Kind {
  return useTabControllers().get(wanted)
}
