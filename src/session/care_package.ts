/** Ordered from the lowest to the highest package. This order determines whether a change is an upgrade. */
export const carePackages = ['standard', 'silver', 'gold', 'healthProblems'] as const
export type CarePackage = (typeof carePackages)[number]

/** Payment methods for Care, with their codes on the server. */
export const paymentTypes = { creditCard: 'CC', qrCode: 'QR' } as const
export type PaymentType = keyof typeof paymentTypes

export function carePackageNameText(tier: CarePackage | null | undefined): string {
  switch (tier) {
    case 'standard':
      return 'Standard'
    case 'silver':
    case 'healthProblems':
      return 'Silver'
    case 'gold':
      return 'Gold'
    default:
      return 'No Subscription'
  }
}
