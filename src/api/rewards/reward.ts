import { bool, deviceDate, type Infer, int, listOf, model, num, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const reward = model({
  id: int,
  /** "GOODS" or "COUPON". */
  type: text,
  title: text,
  image: text,
  images: listOf(text),
  thumbnail: text,
  description: text,
  conditions: listOf(text),
  confirmDescriptions: listOf(text),
  /** Price in coins before a discount. */
  originalCoin: num,
  /** Price in coins that the app shows in the list of rewards and in the coin history. Can differ from `coin`. */
  price: num,
  /** Number of coins that the server deducts when the member buys the reward. */
  coin: num,
  canRedeem: bool,
  ...eachIfReadable({ alreadySoldCount: int, limit: int }),
})
export type Reward = Infer<typeof reward>

export const redeemData = model({
  /** The member's remaining coins. */
  coinAmount: int,
  successDescription: text,
  createdAt: deviceDate,
  orderHash: text,
  redeemCheck: model({
    toBeDeducted: int,
    ...eachIfReadable({ type: text, canRedeem: bool, rewardId: int, couponId: int, message: text }),
  }),
})
export type RedeemData = Infer<typeof redeemData>

export const velmorCoinsHistoryData = model({
  transactionId: int,
  /** The reward that the member has bought. Null for all other transactions. */
  coinReward: reward,
  orderHash: text,
  createdAt: deviceDate,
  shippingStatus: text,
  trackingNumber: text,
  amount: num,
  title: text,
  ...eachIfReadable({ profileId: int, type: text, price: num }),
})
export type VelmorCoinsHistoryData = Infer<typeof velmorCoinsHistoryData>
export type VelmorCoinsHistoryType = 'spending' | 'earning'
