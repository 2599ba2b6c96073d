import { anything, bool, type Infer, int, listOf, model, serverMoment, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const selectProfile = model({
  isPremium: withDefault(bool, false),
  canUpgradePackage: withDefault(bool, false),
  partnerIds: listOf(int),
  ...eachIfReadable({
    id: int,
    memberId: int,
    kitId: int,
    action: text,
    updatedAt: serverMoment,
    createdAt: serverMoment,
    data: anything,
  }),
})
export type SelectProfile = Infer<typeof selectProfile>
