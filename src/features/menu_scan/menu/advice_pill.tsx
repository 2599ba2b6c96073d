import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { Badge } from '../../../ui/badge'
import { adviceOn } from './dish_advice'

export function AdvicePill({ dish }: { readonly dish: ScanDish }) {
  const { t } = useTranslation()
  const { text, label, textColor, backgroundColor } = adviceOn(dish)
  return <Badge text={text || t(label)} textColor={textColor} backgroundColor={backgroundColor} style={styles.pill} />
}

const styles = StyleSheet.create({
  pill: { minWidth: 88 },
})
