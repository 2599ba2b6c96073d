import { createContext, useContext } from 'react'
import type { DashboardBloc } from '../state/dashboard_bloc'
import type { Shareable, TabController, TabControllers } from '../state/tab_controllers'

export const DashboardContext = createContext<TabControllers | null>(null)

export function useTabControllers(): TabControllers {
  const controllers = useContext(DashboardContext)
  if (!controllers) throw new Error('useTabControllers works only inside the tabs of the dashboard')
  return controllers
}

export const useDashboard = (): DashboardBloc => useTabControllers().dashboard

export function useTabController<Kind extends Shareable<Kind>>(controller: TabController<Kind>): Kind {
  return useTabControllers().get(controller)
}
