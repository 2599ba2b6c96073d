/** Ordered from the lowest to the highest package. This order determines whether a change is an upgrade. */
export const carePackages = ['standard', 'silver', 'gold', 'healthProblems'] as const
export type CarePackage = (typeof carePackages)[number]

/** Payment methods for Care, with their codes on the server. */
export const paymentTypes = { creditCard: 'CC', qrCode: 'QR' } as const
export type PaymentType = keyof typeof paymentTypes

/** The app also sends these names to the server. */
const packageNames: Readonly<Record<CarePackage, string>> = {
  standard: 'Standard',
  silver: 'Silver',
  gold: 'Gold',
  healthProblems: 'Silver',
}

export const carePackageNameText = (tier: CarePackage | null | undefined): string =>
  tier ? packageNames[tier] : 'No Subscription'
