import { isLocked, isReady, type Report } from '../../../api/dna/report'

export interface UserStatus {
  readonly isGuest: boolean
  readonly canUpgradePackage: boolean
  /** True if the user has a kit whose reports are not ready yet. */
  readonly hasTracking: boolean
}

export type CardAction = 'openReport' | 'openSample' | 'upgrade' | null

const needsPremium = (report: Report): boolean => isLocked(report) && report.badge?.text === 'Premium'

/** Returns the action for a tap on the card. Null disables the card. */
export function actionOf(report: Report, { isGuest, canUpgradePackage, hasTracking }: UserStatus): CardAction {
  const isOpen = report.canView && !report.badge?.disabled
  if (isOpen && isReady(report)) return 'openReport'
  if (report.hasSample) return 'openSample'
  if (isGuest || !needsPremium(report)) return null
  return isOpen || (canUpgradePackage && !hasTracking) ? 'upgrade' : null
}

export function isFaded(report: Report, user: UserStatus): boolean {
  const action = actionOf(report, user)
  return action === null || (action === 'upgrade' && !user.hasTracking)
}
