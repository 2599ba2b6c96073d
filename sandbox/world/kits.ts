import { type Kit, kits } from '../data/kits'
import { partOfWorld } from './parts'

const laboratory = partOfWorld(() => ({ kits: structuredClone(kits) }))

/** Its reports are all open from now on. */
export function makePremium(kit: Kit): void {
  Object.assign(kit, { isPremium: true, packageId: 2, packageName: 'Premium' })
}

export function kitWith(code: string | null | undefined): Kit | undefined {
  return laboratory.kits.find(({ kitCode }) => kitCode === code)
}
