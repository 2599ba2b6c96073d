import { type Infer, int, lenientDate, listOf, model, num, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const privilegeInfo = model({
  coinAmount: num,
  referralCode: text,
  referralContent: text,
  content: model({ details: listOf(text), ...eachIfReadable({ inviteYourFriends: text }) }),
})
export type PrivilegeInfo = Infer<typeof privilegeInfo>

/**
 * Friends who have accepted the member's invitation. Don't add a friend's token to this model: it gives access to the
 * friend's account.
 */
export const referralHistory = model({
  totalInviteFriends: int,
  coinAmount: num,
  referralList: listOf(
    model({
      id: int,
      amount: num,
      name: text,
      date: lenientDate,
      ...eachIfReadable({ refereeProfileId: int }),
    }),
  ),
})
export type ReferralHistory = Infer<typeof referralHistory>
