import { reportsWithConsent } from '../data/consents'
import { resettableState } from './resettable_state'

const consents = resettableState(() => ({
  /** Reports without the consent of the kit's owner, as kit code and report key. */
  missing: new Set(['VD24A10387/heart']),
}))

export function consentsOf(kitCode: string) {
  return reportsWithConsent.map((key) => ({ key, isGiven: !consents.missing.has(`${kitCode}/${key}`) }))
}

export function giveReportConsent(kitCode: string, productKey: string): void {
  consents.missing.delete(`${kitCode}/${productKey}`)
}
