import { sharedPrefs } from '../../session/shared_prefs'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import { push, type Routes } from '../../ui/navigation/navigation'

/** Opens the scan of menus; at first only once its terms are accepted. */
export async function onTapVelmorScan(dashboard: DashboardBloc, opening?: Routes['/velmor-scan']): Promise<void> {
  if (!sharedPrefs.values.isAcceptPrivacyVelmorScan) {
    const { showPrivacyModal } = await import('./privacy_modal')
    const isAccepted = await showPrivacyModal(dashboard)
    if (isAccepted !== undefined) void sharedPrefs.update({ isAcceptPrivacyVelmorScan: isAccepted })
    if (!isAccepted) return
  }
  void push('/velmor-scan', { ...opening, privacyData: dashboard.state.velmorScanPrivacyData })
}
