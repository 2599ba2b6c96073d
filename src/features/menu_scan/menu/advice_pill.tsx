import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { Text } from '../../../ui/text'
import { radius } from '../../../ui/theme'
import { adviceOn } from './dish_advice'

/** What the DNA of the member says to a dish, in two words. */
export function AdvicePill({ dish }: { readonly dish: ScanDish }) {
  const { t } = useTranslation()
  const { text, label, letters, ground } = adviceOn(dish)
  return (
    <View style={[styles.pill, { backgroundColor: ground }]}>
      <Text kind="caption_bold" centred style={{ color: letters }}>
        {text || t(label)}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pill: { minWidth: 88, paddingHorizontal: 12, paddingVertical: 4, borderRadius: radius.round, alignItems: 'center' },
})
