import { type Infer, int, listOf, model, num, required, serverDate, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const privilegeInfo = model({
  coinAmount: num,
  referralCode: text,
  referralContent: text,
  content: model({ details: listOf(text), ...eachIfReadable({ inviteYourFriends: text }) }),
})
export type PrivilegeInfo = Infer<typeof privilegeInfo>

/** Friends who have accepted an invitation. The model omits their guest tokens, which give access to guest accounts. */
export const referralHistory = model({
  totalInviteFriends: int,
  /** Total of the coins for all friends. */
  coinAmount: num,
  referralList: listOf(
    model({
      id: int,
      amount: num,
      name: text,
      date: required(serverDate),
      ...eachIfReadable({ refereeProfileId: int }),
    }),
  ),
})
export type ReferralHistory = Infer<typeof referralHistory>
