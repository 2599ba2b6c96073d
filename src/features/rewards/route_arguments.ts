import type { ServerDate } from '../../core/server_date'

export interface CoinsExchangeCompletePageArguments {
  readonly orderHash?: string | null
  /** Before the redemption. */
  readonly currentBalance: number
  readonly coinsUsed: number
  readonly remainingBalance: number
  readonly createdAt?: ServerDate | null
}
