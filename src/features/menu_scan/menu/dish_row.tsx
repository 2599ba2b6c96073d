import { StyleSheet, View } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { AdvicePill } from './advice_pill'
import { namesOf } from './dish_advice'
import { showReasonModal } from './reason_sheet'

export function DishRow({ dish }: { readonly dish: ScanDish }) {
  const [name, translated] = namesOf(dish)
  return (
    <Tappable role="button" onPress={() => void showReasonModal(dish)} style={styles.row} testID="dish">
      <View style={styles.names}>
        <Text kind="headline" lines={3}>
          {name}
        </Text>
        {translated && (
          <Text kind="subheadline" color="textSoft" lines={3}>
            {translated}
          </Text>
        )}
      </View>
      <AdvicePill dish={dish} />
      <Icon name="forward" size={18} color={colors.textSoft} />
    </Tappable>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: 12 },
  names: { flex: 1 },
})
