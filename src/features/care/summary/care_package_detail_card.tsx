import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CarePackage } from '../../../session/care_package'
import { CurrencyWidget } from '../../../ui/currency'
import { bahtText } from '../../../ui/formats'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'

interface PackageDetailProps {
  readonly package: CarePackage | null
  readonly pricePerCycle?: number | null
  readonly listedPricePerCycle?: number | null
  /** Number of months. */
  readonly cycle?: number | null
  readonly onTap?: () => void
}

export function CarePackageDetailCard(detail: PackageDetailProps) {
  return (
    <View style={styles.card}>
      <CarePackageDetailView {...detail} />
    </View>
  )
}

export function CarePackageDetailView({
  package: carePackage,
  description,
  pricePerCycle,
  listedPricePerCycle,
  cycle,
  onTap,
}: PackageDetailProps & { readonly description?: string }) {
  const { t } = useTranslation()
  return (
    <View>
      <View style={styles.row}>
        <CarePackageLabel carePackage={carePackage} onTap={onTap} />
        {pricePerCycle != null && listedPricePerCycle != null && cycle != null && (
          <View style={styles.prices}>
            {listedPricePerCycle > pricePerCycle && (
              <CurrencyWidget amount={listedPricePerCycle * cycle} textStyle={styles.listed} />
            )}
            <CurrencyWidget amount={pricePerCycle * cycle} />
          </View>
        )}
      </View>
      <View style={styles.row}>
        <Text kind="footnote" color="textSoft" style={styles.description}>
          {description}
        </Text>
        {pricePerCycle != null && cycle != null && (
          <Text kind="footnote" color="accent" style={styles.pill}>
            {`${bahtText(pricePerCycle)} x ${t('unit.month', { count: cycle })}`}
          </Text>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: space.s,
  },
  prices: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  listed: {
    fontSize: 13,
    lineHeight: 20,
    fontWeight: '400',
    color: colors.textSoft,
    textDecorationLine: 'line-through',
  },
  description: { flexShrink: 1 },
  pill: { paddingHorizontal: space.s, paddingVertical: 2, borderRadius: radius.round, backgroundColor: '#FFF1E6' },
})
