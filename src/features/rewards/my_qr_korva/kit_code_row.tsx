import Copy from 'lucide-react-native/icons/copy'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { copyText } from '../../../ui/copy_text'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'

export function KitCodeRow({ kitCode }: { readonly kitCode: string }) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      aria-label={t('korvaQRcodeDialog.copyKitId', { kitCode })}
      onPress={() => void copyText(kitCode, t('korvaQRcodeDialog.kitIdCopiedToClipboard'))}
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
