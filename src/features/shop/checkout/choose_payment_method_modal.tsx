import CalendarClock from 'lucide-react-native/icons/calendar-clock'
import CreditCard from 'lucide-react-native/icons/credit-card'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import type { PaymentOptionData, PaymentOptionType } from '../../../api/shop/payment'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { type Close, showSheet } from '../../../ui/dialogs/dialog_stack'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, space } from '../../../ui/theme'

const methods = [
  { type: 'CREDIT_CARD', icon: CreditCard, label: 'creditCard' },
  { type: 'INSTALLMENT', icon: CalendarClock, label: 'installment' },
] as const
type Method = (typeof methods)[number]

interface Choice {
  readonly options: readonly PaymentOptionData[]
  readonly selectedPaymentMethod: PaymentOptionType | null
}

export function showChoosePaymentMethodModal(choice: Choice): Promise<Method['type'] | undefined> {
  return showSheet<Method['type']>((close) => <PaymentMethods {...choice} close={close} />)
}

function PaymentMethods({ options, selectedPaymentMethod, close }: Choice & { readonly close: Close<Method['type']> }) {
  const { t } = useTranslation()
  return (
    <DialogContent title={t('marketplaceCheckoutPage.choosePaymentMethodModal.title')}>
      <View role="radiogroup">
        {methods.map((method) => (
          <PaymentMethodItem
            key={method.type}
            method={method}
            option={options.find(({ type }) => type === method.type)}
            isSelected={method.type === selectedPaymentMethod}
            onPress={() => close(method.type)}
          />
        ))}
      </View>
    </DialogContent>
  )
}

interface PaymentMethodItemProps {
  readonly method: Method
  readonly option: PaymentOptionData | undefined
  readonly isSelected: boolean
  readonly onPress: () => void
}

function PaymentMethodItem({ method, option, isSelected, onPress }: PaymentMethodItemProps) {
  const { icon: MethodIcon, label } = method
  const { t } = useTranslation()
  const language = useLanguage()
  const text = t(`marketplaceCheckoutPage.choosePaymentMethodModal.${label}`)
  const infoMessage = fromLanguageCode(option?.infoMessage, language)
  const isActive = option?.isActive === true
  return (
    <Tappable
      role="radio"
      aria-label={[text, infoMessage].filter(Boolean).join(', ')}
      aria-checked={isSelected}
      aria-disabled={!isActive}
      disabled={!isActive}
      onPress={onPress}
      testID={`payment_${label}`}
      style={styles.item}
    >
      <MethodIcon size={24} color={isActive ? colors.primary : colors.textSoft} aria-hidden />
      <View style={styles.texts}>
        <Text color={isActive ? 'text' : 'textSoft'}>{text}</Text>
        {infoMessage !== '' && (
          <Text kind="footnote" color="danger">
            {infoMessage}
          </Text>
        )}
      </View>
      {isSelected && <Icon name="check" color={colors.primary} />}
    </Tappable>
  )
}

const styles = StyleSheet.create({
  item: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
  },
  texts: { flex: 1 },
})
