import Flame from 'lucide-react-native/icons/flame'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { priceText } from '../../../ui/formats'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { PackageTitle } from './package_title'

interface PackageProps {
  readonly scanPackage: VelmorScanPackage
  readonly isSelected: boolean
  readonly onPress: () => void
}

export function VelmorScanPackageWidget({ scanPackage, isSelected, onPress }: PackageProps) {
  const { t } = useTranslation()
  const { price, packageDetail: detail } = scanPackage
  const days = detail?.expiredInDays ?? 0
  return (
    <Tappable
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      testID={`scan_package_${scanPackage.key}`}
      style={[styles.card, isSelected && styles.selected]}
    >
      <View style={styles.row}>
        <View style={[styles.mark, isSelected && styles.marked]}>
          {isSelected && <Icon name="check" size={16} color={colors.onPrimary} />}
        </View>
        {detail?.isRecommend ? (
          <View style={[styles.badge, styles.recommended]}>
            <Flame size={14} color={colors.onPrimary} aria-hidden />
            <Text kind="caption_bold" color="onPrimary">
              {t('velmorScan.packageRecommended')}
            </Text>
          </View>
        ) : (
          detail?.discountLabel && (
            <View style={styles.badge}>
              <Text kind="caption_bold" color="accent">
                {detail.discountLabel}
              </Text>
            </View>
          )
        )}
      </View>
      <View style={styles.row}>
        <View style={styles.title}>
          <PackageTitle detail={detail} />
        </View>
        <Text kind="title_2">{priceText(price, 'THB')}</Text>
      </View>
      {detail?.pricePerScanLabel && (
        <Text kind="subheadline" color="accent">
          {detail.pricePerScanLabel}
        </Text>
      )}
      {detail?.label && <Text kind="subheadline">{detail.label}</Text>}
      {days > 0 && (
        <Text kind="footnote" color="textSoft">
          {t('velmorScan.expiresDays', { count: days })}
        </Text>
      )}
    </Tappable>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, gap: space.xs, padding: space.m, borderWidth: 2, borderColor: 'transparent' },
  selected: { borderColor: colors.primary, backgroundColor: colors.primarySoft },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  title: { flexShrink: 1 },
  mark: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colors.border,
    alignItems: 'center',
    justifyContent: 'center',
  },
  marked: { borderColor: colors.primary, backgroundColor: colors.primary },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radius.round,
    backgroundColor: '#FDEFE6',
  },
  recommended: { backgroundColor: colors.accent },
})
