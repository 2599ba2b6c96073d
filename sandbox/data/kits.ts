/**
 * Lists the test kits and derives the package of each from its tier. The status list exists at run
 * time and is also the source of the `status` type, so a status added here reaches the type by
 * itself. Profiles in `people.ts` refer to kits by `kitCode`.
 */
export const kitStatuses = ['INITIAL', 'PROCESSING', 'READY'] as const

export interface Kit {
  readonly kitId: number
  readonly kitCode: string
  packageId: number
  packageName: string
  isPremium: boolean
  status: (typeof kitStatuses)[number]
}

export const kits: Kit[] = [
  kit(3001, 'VD24A10387', 'READY', 'premium'),
  kit(3002, 'VD24A10388', 'READY', 'standard'),
  kit(3003, 'VD25C20514', 'PROCESSING', 'standard'),
  kit(3004, 'VD25C20777', 'PROCESSING', 'premium'),
  kit(3005, 'VD24B11902', 'READY', 'premium'),
  // These kits are not registered yet.
  kit(3006, '2612040001', 'INITIAL', 'standard'),
  kit(3007, '2612040002', 'INITIAL', 'premium'),
  kit(3008, '2612040003', 'INITIAL', 'standard'),
]

function kit(kitId: number, kitCode: string, status: Kit['status'], tier: 'standard' | 'premium'): Kit {
  // One flag sets three fields, so they start out in agreement: `premium` gives true, 2 and
  // `Premium`, and `standard` gives false, 1 and `Standard`.
  const isPremium = tier === 'premium'
  return {
    kitId,
    kitCode,
    status,
    isPremium,
    packageId: isPremium ? 2 : 1,
    packageName: isPremium ? 'Premium' : 'Standard',
  }
}
