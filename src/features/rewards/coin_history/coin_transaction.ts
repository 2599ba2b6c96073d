import type { VelmorCoinsHistoryData } from '../../../api/rewards/reward'
import type { ServerDate } from '../../../core/server_date'
import { reportCrash } from '../../../telemetry/error_log'

interface TransactionBase {
  readonly title: string
  readonly createdAt: ServerDate
  readonly amount: number
}

type Outcome = 'successful' | 'failed' | 'cancelled'

export type CoinTransaction =
  | (TransactionBase & { readonly kind: 'earned' | 'spent' })
  | (TransactionBase & { readonly kind: 'coupon'; readonly outcome: Outcome })
  | (TransactionBase & {
      readonly kind: 'goods'
      readonly outcome: Outcome
      readonly orderHash: string
      readonly picture: string | null
      readonly shippingStatus: string | null
      readonly trackingNumber: string | null
    })

/** Returns an empty array if the entry is incomplete. */
export function readEarning({ title, createdAt, amount }: VelmorCoinsHistoryData): readonly CoinTransaction[] {
  if (title === null || !createdAt || amount === null)
    return reportIncomplete('VelmorCoinsHistoryPage: earning: null data found')
  return [{ kind: 'earned', title, createdAt, amount }]
}

export function readSpending(entry: VelmorCoinsHistoryData): readonly CoinTransaction[] {
  const { coinReward, title, createdAt, amount, orderHash, shippingStatus, trackingNumber } = entry
  const outcome = shippingStatus === 'FAILED' ? 'failed' : shippingStatus === 'CANCELLED' ? 'cancelled' : 'successful'
  if (coinReward?.type === 'COUPON') {
    if (coinReward.title === null || !createdAt || amount === null)
      return reportIncomplete('VelmorCoinsSpendingHistoryCardWidget: title, createdAt, amount is null')
    return [{ kind: 'coupon', title: coinReward.title, createdAt, amount, outcome }]
  }
  if (!coinReward && title !== null && createdAt && amount !== null)
    return [{ kind: 'spent', title, createdAt, amount }]
  if (orderHash === null || !createdAt || coinReward?.price == null) {
    return reportIncomplete('VelmorCoinsSpendingHistoryCardWidget: orderHash, createdAt, price is null')
  }
  const { title: name, price, thumbnail: picture } = coinReward
  const parcel = { orderHash, picture, shippingStatus, trackingNumber }
  return [{ kind: 'goods', title: name ?? '', createdAt, amount: price, outcome, ...parcel }]
}

function reportIncomplete(message: string): readonly [] {
  reportCrash(message)
  return []
}
