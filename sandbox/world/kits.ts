import { type Kit, kits } from '../data/kits'
import { partOfWorld } from './parts'

const laboratory = partOfWorld(() => ({ kits: structuredClone(kits) }))

export function kitWith(code: string | null | undefined): Kit | undefined {
  return laboratory.kits.find(({ kitCode }) => kitCode === code)
}
