import { bool, type Infer, int, model, nothing } from '../fields'

/** What stands behind the code of a kit that can be registered. */
export const validateKitData = model({
  packageId: int,
  isPremium: bool,
  /** Known only once the kit is registered. */
  packageName: nothing,
})
export type ValidateKitData = Infer<typeof validateKitData>
