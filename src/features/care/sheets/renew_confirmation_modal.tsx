import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../../ui/button'
import { CloseButtonWidget } from '../../../ui/close_button'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'

interface Renewal {
  readonly title?: string
  readonly description?: string
  readonly yourPlan?: string
  readonly packagePrice?: string
  readonly nextBillingDate?: string
  /** False if the member buys a new subscription instead of renewing the old one. */
  readonly isRecurring?: boolean | null
  readonly textButton?: string | null
  /** The sheet stays open until `onPressed` calls `close`. */
  readonly onPressed: (close: () => void) => void
}

export function showRenewConfirmationModal(renewal: Renewal): Promise<void> {
  return showSheet<void>((close) => <RenewConfirmation {...renewal} close={close} />, { testID: 'renew_sheet' })
}

function RenewConfirmation({ close, ...renewal }: Renewal & { readonly close: () => void }) {
  const { t } = useTranslation()
  const { title, description, yourPlan, packagePrice, nextBillingDate, isRecurring, textButton, onPressed } = renewal
  const details = [
    { label: t('careSubscriptionPage.yourPlan'), value: yourPlan, color: 'primary' },
    { label: t('careSubscriptionPage.packagePrice'), value: packagePrice, color: 'text' },
    { label: t('careSubscriptionPage.nextBillingDate'), value: nextBillingDate, color: 'text' },
  ] as const
  const visibleDetails = details.filter(({ value }) => value)
  return (
    <>
      <View style={styles.close}>
        <CloseButtonWidget onPress={close} />
      </View>
      <DialogContent title={title || t('carePage.renewModal.title')}>
        <Text color="textSoft" centered>
          {description || t('carePage.renewModal.description')}
        </Text>
        {visibleDetails.length > 0 && (
          <View style={styles.details}>
            {visibleDetails.map(({ label, value, color }) => (
              <ValueRow
                key={label}
                label={label}
                value={
                  <Text kind="button" color={color} style={styles.value}>
                    {value}
                  </Text>
                }
              />
            ))}
          </View>
        )}
      </DialogContent>
      <View style={styles.button}>
        <Button
          label={
            textButton || t(isRecurring === false ? 'careSubscriptionPage.subscribeNow' : 'carePage.renewModal.button')
          }
          kind="accent"
          isSpending={yourPlan !== undefined}
          onPress={() => onPressed(close)}
          testID="renew_confirm"
        />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  /** `zIndex` keeps the close button above the drag handle of the sheet. */
  close: { position: 'absolute', top: space.m, right: space.m, zIndex: 2 },
  details: { marginTop: space.s, padding: space.m, gap: 12, borderRadius: radius.m, backgroundColor: colors.field },
  value: { flexShrink: 1, textAlign: 'right' },
  button: { padding: space.l, paddingTop: space.s },
})
