/** The tiers of a Care subscription, lowest first: an upgrade goes to a later one. */
export const carePackages = ['standard', 'silver', 'gold', 'healthProblems'] as const
export type CarePackage = (typeof carePackages)[number]

/** How a Care bill is paid, with the texts under which that travels. */
export const paymentTypes = { creditCard: 'CC', qrCode: 'QR' } as const
export type PaymentType = keyof typeof paymentTypes

/** The name that the server and the screens use. Packages for health problems are sold as Silver. */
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
