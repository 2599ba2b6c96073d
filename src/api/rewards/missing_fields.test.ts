import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { redeemData, velmorCoinsHistoryData } from './reward'

const time = '2027-01-05T09:30:00.000Z'
const coffee = {
  id: 1,
  type: 'COUPON',
  title: 'Coffee',
  image: 'a.png',
  images: ['b.png'],
  thumbnail: 'c.png',
  description: 'Hot or iced',
  conditions: ['Once'],
  confirmDescriptions: ['No way back'],
  originalCoin: 120,
  alreadySoldCount: 3,
  limit: 50,
  price: 120,
  coin: 100,
  canRedeem: true,
}

test.each<[string, Field, object]>([
  [
    'a bought reward',
    redeemData,
    {
      coinAmount: 400,
      successDescription: 'Enjoy',
      createdAt: time,
      orderHash: 'VR1',
      redeemCheck: {
        type: 'COUPON',
        canRedeem: true,
        toBeDeducted: 100,
        rewardId: 1,
        couponId: 2,
        message: 'OK',
      },
    },
  ],
  [
    'an entry of the coin history',
    velmorCoinsHistoryData,
    {
      transactionId: 1,
      profileId: 2,
      coinReward: coffee,
      orderHash: 'VR1',
      createdAt: time,
      shippingStatus: 'SHIPPED',
      trackingNumber: 'K1',
      amount: 100,
      type: 'SPENDING',
      price: 100,
      title: 'Coffee',
    },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
