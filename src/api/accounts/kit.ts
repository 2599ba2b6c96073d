import { bool, type Infer, int, model, nothing } from '../fields'

export const validateKitData = model({
  packageId: int,
  isPremium: bool,
  /** Always null, because the name is only known after the kit has been registered. */
  packageName: nothing,
})
export type ValidateKitData = Infer<typeof validateKitData>
