import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { ActivationSalesChannel } from '../../../api/care/voucher'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { useVoucherPeriod } from '../../../ui/packages/care_package_redeem_status'
import { getCarePackageAsset } from '../../../ui/packages/package_styles'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import type { Voucher } from './redeem_activation_code_bloc'

interface Redemption {
  readonly activationCode: string
  readonly voucher: Voucher
  readonly onRedeem: () => void
}

export function showRedeemConfirmationModal(redemption: Redemption): Promise<void> {
  return showSheet<void>(() => <RedeemConfirmation {...redemption} />, { testID: 'redeem_sheet' })
}

function RedeemConfirmation({ activationCode, voucher, onRedeem }: Redemption) {
  const { packageDetail, cycle, salesChannel } = voucher
  const { packageName } = packageDetail
  const period = useVoucherPeriod(cycle, packageDetail)
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<NetworkImage url={getCarePackageAsset(packageName)} width={220} height={140} fit="contain" />}
      title={t('redeemActivationCodePage.modal.title')}
      buttons={[{ label: t('redeemActivationCodePage.redeemButton'), onPress: onRedeem, testID: 'redeem_confirm' }]}
    >
      <View style={styles.row}>
        <CarePackageTitle carePackage={packageName} fontSize={20} />
        <Text kind="headline" color="accent">
          {t('unit.bigMonth', { count: cycle })}
        </Text>
      </View>
      <ValueRow label={t('redeemActivationCodePage.modal.subscriptionPeriod')} value={period} />
      <View style={styles.line} />
      <Text kind="subheadline" color="textSoft">
        {t('redeemActivationCodePage.modal.yourActivationCode')}
      </Text>
      <View style={styles.code}>
        <Text kind="headline" style={styles.letters}>
          {activationCode}
        </Text>
        {salesChannel && (
          <Image
            source={logos[salesChannel]}
            accessible
            aria-label={salesChannel}
            resizeMode="contain"
            style={styles.logo}
          />
        )}
      </View>
    </DialogContent>
  )
}

const logos: Readonly<Record<ActivationSalesChannel, number>> = {
  SHOPEE: require('../../../../assets/images/shopee-logo.png'),
  LAZADA: require('../../../../assets/images/lazada-logo.png'),
  JD: require('../../../../assets/images/jd-logo.png'),
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: space.m },
  line: { height: 1, marginVertical: space.s, backgroundColor: colors.border },
  code: {
    minHeight: 52,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  letters: { letterSpacing: 1 },
  logo: { width: 76, height: 28 },
})
