import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { ActivationValidatePackageDetail } from '../../api/care/voucher'
import { getDateWithoutTime } from '../../core/date_format'
import { plusDays } from '../../core/server_date'
import type { CarePackage } from '../../session/care_package'
import { usePreferences } from '../bloc_hooks'
import { periodText } from '../formats'
import { Text } from '../text'
import { AppBoxDecoration, colors, space } from '../theme'
import { CarePackageTitle } from './care_package_badges'
import { getCarePackageAsset } from './package_styles'

interface RedeemStatusProps {
  readonly carePackage: CarePackage
  /** Number of months. */
  readonly cycle: number
  readonly showCycle?: boolean
  readonly isWhiteCard?: boolean
  readonly hideSubscriptionPeriod?: boolean
  readonly packageDetail?: ActivationValidatePackageDetail | null
}

export function CarePackageRedeemStatus({
  carePackage,
  cycle,
  showCycle,
  isWhiteCard,
  hideSubscriptionPeriod,
  packageDetail,
}: RedeemStatusProps) {
  const { t } = useTranslation()
  const period = useVoucherPeriod(cycle, packageDetail)
  return (
    <View style={[styles.card, isWhiteCard && styles.white]}>
      <Image source={{ uri: getCarePackageAsset(carePackage) }} resizeMode="contain" style={styles.picture} />
      <View style={styles.texts}>
        <View style={styles.title}>
          <CarePackageTitle carePackage={carePackage} fontSize={19} />
          {showCycle && (
            <Text kind="headline" style={styles.months}>
              {t('unit.bigMonth', { count: cycle })}
            </Text>
          )}
        </View>
        {!hideSubscriptionPeriod && (
          <View>
            <Text kind="footnote">{t('redeemActivationCodePage.modal.subscriptionPeriod')}</Text>
            <Text kind="footnote" color="textSoft" testID="subscription_period">
              {period}
            </Text>
          </View>
        )}
      </View>
    </View>
  )
}

export function useVoucherPeriod(months: number, packageDetail?: ActivationValidatePackageDetail | null): string {
  const { cycle: daysPerCycle } = usePreferences()
  const today = getDateWithoutTime()
  const start = packageDetail?.cycleStartDate ?? today
  const end = packageDetail?.cycleEndDate ?? plusDays(today, months * daysPerCycle)
  return periodText(start, end)
}

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    minHeight: 115,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
  },
  white: { boxShadow: 'none' },
  picture: { width: 96, height: 83 },
  texts: { flex: 1, gap: space.s },
  title: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.s,
    justifyContent: 'space-between',
    alignItems: 'center',
  },
  months: { color: colors.accent },
})
