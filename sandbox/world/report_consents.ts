import { reportsWithConsent } from '../data/consents'
import { partOfWorld } from './parts'

const consents = partOfWorld(() => ({
  /** Reports, each as "VD24A10387/heart", whose owner has not agreed yet. */
  missing: new Set(['VD24A10387/heart']),
}))

/** Whether the owner of a kit has agreed to see these reports. */
export function consentsOf(kitCode: string) {
  return reportsWithConsent.map((key) => ({ key, isGiven: !consents.missing.has(`${kitCode}/${key}`) }))
}

export function agreeTo(kitCode: string, productKey: string): void {
  consents.missing.delete(`${kitCode}/${productKey}`)
}
