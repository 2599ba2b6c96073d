import { bool, deviceDate, type Infer, int, listOf, model, num, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** Something that members get for their coins. */
export const reward = model({
  id: int,
  /** "GOODS" come to an address; a "COUPON" needs none. */
  type: text,
  title: text,
  image: text,
  images: listOf(text),
  thumbnail: text,
  description: text,
  conditions: listOf(text),
  /** What a member should know before the exchange. */
  confirmDescriptions: listOf(text),
  /** Before a reduction. */
  originalCoin: num,
  /** What the catalogue shows. */
  price: num,
  /** What the exchange costs. */
  coin: num,
  canRedeem: bool,
  ...eachIfReadable({ alreadySoldCount: int, limit: int }),
})
export type Reward = Infer<typeof reward>

/** How an exchange of coins went. */
export const redeemData = model({
  /** What is left. */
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

/** Coins that came or went. */
export const velmorCoinsHistoryData = model({
  transactionId: int,
  /** What they were spent on. */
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
