import { anything, bool, type Infer, int, listOf, model, serverMoment, text, withDefault } from '../fields'

/** The profile that the member has changed to. */
export const selectProfile = model({
  id: int,
  memberId: int,
  kitId: int,
  isPremium: withDefault(bool, false),
  canUpgradePackage: withDefault(bool, false),
  action: text,
  partnerIds: listOf(int),
  updatedAt: serverMoment,
  createdAt: serverMoment,
  data: anything,
})
export type SelectProfile = Infer<typeof selectProfile>
