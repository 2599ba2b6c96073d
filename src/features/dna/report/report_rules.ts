import { isLocked, isReady, type Report } from '../../../api/dna/report'

/** What decides, on the side of the user, where the card of a report leads. */
export interface Reader {
  readonly isGuest: boolean
  readonly canUpgradePackage: boolean
  /** The laboratory is still at it. */
  readonly hasTracking: boolean
}

export type CardAction = 'openReport' | 'openSample' | 'upgrade' | null

/** A premium package would open it. */
const canUpgrade = (report: Report): boolean => isLocked(report) && report.badge?.text === 'Premium'

/** Where the card of a report leads; null: nowhere. */
export function actionOf(report: Report, { isGuest, canUpgradePackage, hasTracking }: Reader): CardAction {
  const isOpen = report.canView && !report.badge?.disabled
  if (isOpen && isReady(report)) return 'openReport'
  if (report.hasSample) return 'openSample'
  if (isGuest || !canUpgrade(report)) return null
  return isOpen || (canUpgradePackage && !hasTracking) ? 'upgrade' : null
}

/** Whether the picture lies under a white veil: there is nothing to read yet. */
export function isVeiled(report: Report, reader: Reader): boolean {
  const action = actionOf(report, reader)
  return action === null || (action === 'upgrade' && !reader.hasTracking)
}
