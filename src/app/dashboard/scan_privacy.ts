import { sharedPrefs } from '../../session/shared_prefs'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import { push, type Routes } from '../../ui/navigation/navigation'

export async function onTapVelmorScan(dashboard: DashboardBloc, args?: Routes['/velmor-scan']): Promise<void> {
  if (!sharedPrefs.values.isAcceptPrivacyVelmorScan) {
    const { showPrivacyModal } = await import('./privacy_modal')
    const isAccepted = await showPrivacyModal(dashboard)
    if (isAccepted !== undefined) void sharedPrefs.update({ isAcceptPrivacyVelmorScan: isAccepted })
    if (!isAccepted) return
  }
  void push('/velmor-scan', { ...args, privacyData: dashboard.state.velmorScanPrivacyData })
}
