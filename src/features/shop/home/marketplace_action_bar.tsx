import { useTranslation } from 'react-i18next'
import { Image, type ImageSourcePropType, StyleSheet, useWindowDimensions, View } from 'react-native'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { push } from '../../../ui/navigation/navigation'
import { scanCode } from '../../../ui/pictures/barcode_scanner_widget'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'

export function MarketplaceActionBar({ onScanned }: { readonly onScanned: (text: string) => void }) {
  const { t } = useTranslation()
  // On very narrow phones, the labels need more space.
  const marginHorizontal = useWindowDimensions().width < 360 ? space.m : space.xl

  async function scan(): Promise<void> {
    void analyticsRepository.logViewScanCouponEvent()
    const text = await scanCode({ formats: ['qr'], hint: t('marketplacePage.scanCouponDescription') })
    if (text !== undefined) onScanned(text.trim())
  }
  function openMyCoupons(): void {
    void analyticsRepository.logViewMyCouponsEvent()
    void push('/marketplace/my-coupons')
  }
  return (
    <View style={[AppBoxDecoration.card, styles.bar, { marginHorizontal }]}>
      <ActionButton label={t('marketplacePage.scanCouponButton')} picture={scanPicture} onPress={() => void scan()} />
      <View style={styles.divider} />
      <ActionButton label={t('marketplacePage.myCouponButton')} picture={couponPicture} onPress={openMyCoupons} />
    </View>
  )
}

const scanPicture = require('../../../../assets/images/scan-coupon-button.png')
const couponPicture = require('../../../../assets/images/my-coupon-button.png')

interface ActionButtonProps {
  readonly label: string
  readonly picture: ImageSourcePropType
  readonly onPress: () => void
}

function ActionButton({ label, picture, onPress }: ActionButtonProps) {
  return (
    <Tappable role="button" aria-label={label} onPress={onPress} style={styles.half}>
      <Image source={picture} style={styles.picture} />
      <Text kind="subheadline" lines={2} style={styles.label}>
        {label}
      </Text>
    </Tappable>
  )
}

export const ACTION_BAR_HEIGHT = 60

const styles = StyleSheet.create({
  bar: { minHeight: ACTION_BAR_HEIGHT, flexDirection: 'row' },
  divider: { width: 1, marginVertical: 12, backgroundColor: colors.border },
  half: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.s,
  },
  picture: { width: 32, height: 32 },
  label: { flexShrink: 1 },
})
