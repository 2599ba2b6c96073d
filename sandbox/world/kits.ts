/*
 * Looks up kits in a cloned list, so that upgrades through `makePremium`, which edits the given
 * kit, spare the imported data.
 */
import { type Kit, kits } from '../data/kits'
import { resettableState } from './resettable_state'

const state = resettableState(() => ({ kits: structuredClone(kits) }))

export function makePremium(kit: Kit): void {
  Object.assign(kit, { isPremium: true, packageId: 2, packageName: 'Premium' })
}

export function kitWith(code: string | null | undefined): Kit | undefined {
  return state.kits.find(({ kitCode }) => kitCode === code)
}
