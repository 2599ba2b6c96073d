import i18next from 'i18next'

/** Returns, for example, "Monthly plan" or "3-month plan". */
export function getSubscriptionPeriod(months: number | null): string {
  if (months === null) return ''
  const plan = months === 1 ? 'monthlyPackage' : '3MonthPackage'
  return i18next.t(`careSubscriptionPage.${plan}`, { count: months })
}
