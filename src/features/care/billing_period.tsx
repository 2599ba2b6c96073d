import { StyleSheet } from 'react-native'
import type { CareBillingData } from '../../api/care/billing'
import { plusDays } from '../../core/server_date'
import { usePreferences } from '../../ui/bloc_hooks'
import { periodInFull } from '../../ui/formats'
import { Text } from '../../ui/text'

export function BillingPeriod({ bill }: { readonly bill: CareBillingData }) {
  const { cycle: daysOfCycle } = usePreferences()
  const { startBillingDate: start, endBillingDate, cycleNo } = bill
  const end = endBillingDate ?? (start && cycleNo ? plusDays(start, daysOfCycle * cycleNo - 1) : null)
  if (!start || !end) return null
  return (
    <Text kind="footnote" color="textSoft" style={styles.period}>
      {periodInFull(start, end)}
    </Text>
  )
}

const styles = StyleSheet.create({ period: { textAlign: 'right' } })
