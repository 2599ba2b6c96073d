/** A dish on a menu, and how it suits the member. */
export interface Result {
  readonly foodName: string | null
  readonly foodNameTranslated: string | null
  readonly reason: string | null
  readonly reasonTranslated: string | null
  /** From 5, the best, down to 0. */
  readonly consumptionScore: number | null
  readonly isFood: boolean | null
  readonly text: string | null
  readonly textColor: number | null
  readonly backgroundColor: number | null
}

/** A number of scans for a price. */
export interface VelmorScanPackage {
  readonly id: number | null
  readonly key: string | null
  /** In baht. */
  readonly price: number | null
  readonly packageDetail: {
    readonly description: string | null
    readonly label: string | null
    readonly pricePerScanLabel: string | null
    readonly credit: number | null
    readonly expiredInDays: number | null
    readonly colors: readonly number[]
    readonly isRecommend: boolean | null
    readonly discountLabel: string | null
  } | null
}

/** What came of buying a package. */
export interface VelmorScanBuyPackage {
  readonly paymentOrder: {
    readonly orderHash: string | null
    readonly amount: number | null
    readonly lastDigits: string | null
    readonly createdAt: string | null
  } | null
}
