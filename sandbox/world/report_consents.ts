/*
 * Stores only the consents that are missing, so a kit without an entry has given consent for each
 * report, and giving consent removes an entry.
 */
import { reportsWithConsent } from '../data/consents'
import { resettableState } from './resettable_state'

const consents = resettableState(() => ({
  /** In the format "kit code/report key". */
  missing: new Set(['VD24A10387/heart']),
}))

export function consentsOf(kitCode: string) {
  return reportsWithConsent.map((key) => ({ key, isGiven: !consents.missing.has(`${kitCode}/${key}`) }))
}

export function giveReportConsent(kitCode: string, productKey: string): void {
  consents.missing.delete(`${kitCode}/${productKey}`)
}
