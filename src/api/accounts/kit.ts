import { bool, type Infer, int, model, nothing } from '../fields'

export const validateKitData = model({
  packageId: int,
  isPremium: bool,
  /** Always null, because the name is not known before the registration of the kit. */
  packageName: nothing,
})
export type ValidateKitData = Infer<typeof validateKitData>
