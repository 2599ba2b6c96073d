import i18next from 'i18next'
import { StyleSheet, View } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { AdvicePill } from './advice_pill'
import { namesOf } from './dish_advice'

export function showReasonModal(dish: ScanDish): Promise<void> {
  const [name, translated] = namesOf(dish)
  return showSheet<void>(
    (close) => (
      <DialogContent buttons={[{ label: i18next.t('menuScan.gotIt'), onPress: close }]}>
        <View style={styles.pill}>
          <AdvicePill dish={dish} />
        </View>
        <Text kind="title_2" isHeader centered>
          {name}
        </Text>
        {translated && (
          <Text color="textSoft" centered>
            {translated}
          </Text>
        )}
        {dish.reason && (
          <View style={styles.reason}>
            <Text kind="headline">{i18next.t('menuScan.accordingToYourDNAInformation')}</Text>
            <Text>{dish.reason}</Text>
          </View>
        )}
      </DialogContent>
    ),
    { testID: 'dish_reason' },
  )
}

const styles = StyleSheet.create({
  pill: { alignItems: 'center' },
  reason: {
    gap: space.xs,
    marginTop: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
