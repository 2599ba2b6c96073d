import CreditCard from 'lucide-react-native/icons/credit-card'
import QrCode from 'lucide-react-native/icons/qr-code'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { PaymentType } from '../../../session/care_package'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { CarePaymentMethodChanged, type SubscriptionPaymentBloc } from './subscription_payment_bloc'

export function SelectPaymentMethodWidget({ bloc }: { readonly bloc: SubscriptionPaymentBloc }) {
  const { t } = useTranslation()
  const current = useBlocState(bloc, (state) => state.paymentMethod)
  const choose = (method: PaymentType) => bloc.add(new CarePaymentMethodChanged({ method }))
  return (
    <View style={styles.part}>
      <Text kind="headline" isHeader>
        {t('careSubscriptionPage.payment.paymentMethod')}
      </Text>
      <View role="radiogroup" aria-label={t('careSubscriptionPage.payment.paymentMethod')} style={styles.methods}>
        {(['creditCard', 'qrCode'] as const).map((method) => (
          <PaymentMethodButton
            key={method}
            method={method}
            isSelected={method === current}
            onPress={() => choose(method)}
          />
        ))}
      </View>
    </View>
  )
}

interface ShowPaymentMethodProps {
  readonly method: PaymentType
  readonly lastDigits: string | null
}

export function ShowPaymentMethodWidget({ method, lastDigits }: ShowPaymentMethodProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.part}>
      <Text kind="headline" isHeader>
        {t('careSubscriptionPage.payment.paymentMethod')}
      </Text>
      <View style={styles.methods}>
        <View style={[styles.method, styles.selected]}>
          <PaymentMethod method={method} isSelected />
        </View>
        <View style={styles.method}>{method === 'creditCard' && <Text>{`*** *** ${lastDigits ?? ''}`}</Text>}</View>
      </View>
    </View>
  )
}

interface MethodButtonProps {
  readonly method: PaymentType
  readonly isSelected: boolean
  readonly onPress: () => void
}

function PaymentMethodButton({ method, isSelected, onPress }: MethodButtonProps) {
  return (
    <Tappable
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      testID={`payment_method_${method}`}
      style={[styles.method, isSelected && styles.selected]}
    >
      <PaymentMethod method={method} isSelected={isSelected} />
    </Tappable>
  )
}

function PaymentMethod({ method, isSelected }: Pick<MethodButtonProps, 'method' | 'isSelected'>) {
  const { t } = useTranslation()
  const MethodIcon = icons[method]
  return (
    <>
      <MethodIcon size={22} color={isSelected ? colors.onPrimary : colors.primary} aria-hidden />
      <Text kind="button" color={isSelected ? 'onPrimary' : 'textSoft'}>
        {t(`careSubscriptionPage.payment.method.${method}`)}
      </Text>
    </>
  )
}

const icons = { creditCard: CreditCard, qrCode: QrCode }

const styles = StyleSheet.create({
  part: { gap: 12 },
  methods: { flexDirection: 'row', gap: 12 },
  method: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  selected: { backgroundColor: colors.primary },
})
