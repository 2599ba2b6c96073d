import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { AdvicePill } from './advice_pill'
import { namesOf } from './dish_advice'

export function showReasonModal(dish: ScanDish): Promise<void> {
  return showSheet<void>((close) => <Reason dish={dish} close={close} />, { testID: 'dish_reason' })
}

function Reason({ dish, close }: { readonly dish: ScanDish; readonly close: () => void }) {
  const { t } = useTranslation()
  const [name, translated] = namesOf(dish)
  return (
    <DialogContent buttons={[{ label: t('velmorScan.close'), onPress: close }]}>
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
          <Text kind="headline">{t('velmorScan.accordingToYourDNAInformation')}</Text>
          <Text>{dish.reason}</Text>
        </View>
      )}
    </DialogContent>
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
