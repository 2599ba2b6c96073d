import { bool, type Infer, int, model } from '../fields'

/** What stands behind the code of a kit that can be registered. */
export const validateKitData = model({ packageId: int, isPremium: bool })
export type ValidateKitData = Infer<typeof validateKitData>
