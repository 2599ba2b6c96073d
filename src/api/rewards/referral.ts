import { type Infer, int, listOf, model, num, required, serverDate, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** What a member gets for bringing friends, and the code by which the friends are known. */
export const privilegeInfo = model({
  coinAmount: num,
  referralCode: text,
  /** The invitation, ready to be sent. */
  referralContent: text,
  content: model({ details: listOf(text), ...eachIfReadable({ inviteYourFriends: text }) }),
})
export type PrivilegeInfo = Infer<typeof privilegeInfo>

/** The friends who came. The servers send the guest token of some: it is theirs alone, and not read. */
export const referralHistory = model({
  totalInviteFriends: int,
  /** What they have brought in all. */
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
