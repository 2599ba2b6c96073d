import Copy from 'lucide-react-native/icons/copy'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { copyToClipboard } from '../../../platform/clipboard'
import { showNotice } from '../../../ui/dialogs/notice'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'

/** A tap copies the code of the kit. */
export function KitCodeRow({ kitCode }: { readonly kitCode: string }) {
  const { t } = useTranslation()
  async function copy(): Promise<void> {
    await copyToClipboard(kitCode)
    showNotice(t('korvaQRcodeDialog.kitIdCopiedToClipboard'))
  }
  return (
    <Tappable
      role="button"
      aria-label={t('korvaQRcodeDialog.copyKitId', { kitCode })}
      onPress={() => void copy()}
      style={styles.row}
    >
      <Text kind="callout" color="textSoft">{`ID: ${kitCode}`}</Text>
      <Copy size={18} color={colors.primary} aria-hidden />
    </Tappable>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.s },
})
