import type { VelmorCoinsHistoryData } from '../../../api/rewards/reward'
import type { ServerDate } from '../../../core/server_date'
import { reportCrash } from '../../../telemetry/error_log'

interface Movement {
  readonly title: string
  readonly createdAt: ServerDate
  readonly amount: number
}

/** A line of the coin history, with all that it needs. */
export type CoinsMoved =
  | (Movement & { readonly kind: 'earned' | 'spent' })
  | (Movement & { readonly kind: 'coupon'; readonly hasFailed: boolean })
  | (Movement & {
      readonly kind: 'goods'
      readonly hasFailed: boolean
      readonly orderHash: string
      readonly picture: string | null
      readonly shippingStatus: string | null
      readonly trackingNumber: string | null
    })

/** Entries that lack something are left out: a list, so that `flatMap` can take it. */
export function readEarning({ title, createdAt, amount }: VelmorCoinsHistoryData): readonly CoinsMoved[] {
  if (title === null || !createdAt || amount === null)
    return leftOut('VelmorCoinsHistoryPage: earning: null data found')
  return [{ kind: 'earned', title, createdAt, amount }]
}

export function readSpending(entry: VelmorCoinsHistoryData): readonly CoinsMoved[] {
  const { coinReward, title, createdAt, amount, orderHash, shippingStatus, trackingNumber } = entry
  const hasFailed = shippingStatus === 'FAILED'
  if (coinReward?.type === 'COUPON') {
    if (coinReward.title === null || !createdAt || amount === null)
      return leftOut('VelmorCoinsSpendingHistoryCardWidget: title, createdAt, amount is null')
    return [{ kind: 'coupon', title: coinReward.title, createdAt, amount, hasFailed }]
  }
  if (!coinReward && title !== null && createdAt && amount !== null)
    return [{ kind: 'spent', title, createdAt, amount }]
  if (orderHash === null || !createdAt || coinReward?.price == null) {
    return leftOut('VelmorCoinsSpendingHistoryCardWidget: orderHash, createdAt, price is null')
  }
  const { title: name, price, thumbnail: picture } = coinReward
  const parcel = { orderHash, picture, shippingStatus, trackingNumber }
  return [{ kind: 'goods', title: name ?? '', createdAt, amount: price, hasFailed, ...parcel }]
}

function leftOut(report: string): readonly [] {
  reportCrash(report)
  return []
}
