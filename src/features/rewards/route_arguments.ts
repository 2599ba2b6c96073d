import type { ServerDate } from '../../core/server_date'

export interface CoinsExchangeCompletePageArguments {
  readonly orderHash?: string | null
  readonly currentBalance: number | null
  readonly coinsUsed: number
  readonly remainingBalance: number | null
  readonly createdAt?: ServerDate | null
}
