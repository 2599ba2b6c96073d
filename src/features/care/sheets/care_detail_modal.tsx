import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { CarePackageDetail } from '../../../api/care/package_catalog'
import { fixedNumber } from '../../../core/number_format'
import type { CarePackage } from '../../../session/care_package'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { getCarePackageAsset, inPackageLanguage } from '../../../ui/packages/package_styles'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'

interface PackageDetail {
  readonly carePackage: CarePackage
  readonly description: CarePackageDetail['description']
  /** In whole baht. */
  readonly price?: number | null
  /** The sheet stays open until `onPressed` calls `close`. */
  readonly button?: { readonly label: string; readonly onPressed: (close: () => void) => void }
}

export function showCareDetailModal(detail: PackageDetail): Promise<void> {
  return showSheet<void>((close) => <CareDetail {...detail} close={close} />, { testID: 'care_detail_sheet' })
}

function CareDetail({
  carePackage,
  description,
  price,
  button,
  close,
}: PackageDetail & { readonly close: () => void }) {
  const { t } = useTranslation()
  return (
    <>
      <Image source={leaf} style={[styles.leaf, styles.left]} />
      <Image source={leaf} style={[styles.leaf, styles.right]} />
      <View style={styles.header}>
        <CarePackageTitle carePackage={carePackage} fontSize={20} />
        {typeof price === 'number' && (
          <Text kind="button" color="accent">
            {t('careComponent.carePackageModal.startsFormPrice', { price: fixedNumber(price, 0) })}
          </Text>
        )}
      </View>
      <DialogContent
        buttons={
          button && [{ label: button.label, onPress: () => button.onPressed(close), testID: 'care_detail_button' }]
        }
      >
        {description.length > 0 && (
          <View style={styles.picture}>
            <NetworkImage url={getCarePackageAsset(carePackage)} width={280} height={170} fit="contain" />
          </View>
        )}
        {description.map((entry) => (
          <View key={entry.textEn} style={styles.entry}>
            {entry.icon && <NetworkImage url={entry.icon} width={20} height={20} fit="contain" whenFailed={null} />}
            <Text kind="callout" style={styles.text}>
              {inPackageLanguage(entry)}
            </Text>
          </View>
        ))}
      </DialogContent>
    </>
  )
}

const leaf = require('../../../../assets/images/care-package-bg-leaf.png')

const styles = StyleSheet.create({
  header: {
    alignItems: 'center',
    marginHorizontal: space.l,
    paddingBottom: 12,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  leaf: { position: 'absolute', width: 90, height: 150 },
  left: { left: -30, top: 90 },
  right: { right: -30, top: 190, transform: [{ scaleX: -1 }] },
  picture: { alignItems: 'center' },
  entry: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { flex: 1 },
})
