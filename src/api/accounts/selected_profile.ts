import { bool, type Infer, int, listOf, model, withDefault } from '../fields'

/** The profile that the member has changed to. */
export const selectProfile = model({
  isPremium: withDefault(bool, false),
  canUpgradePackage: withDefault(bool, false),
  partnerIds: listOf(int),
})
export type SelectProfile = Infer<typeof selectProfile>
