import i18next from 'i18next'
import TicketPercent from 'lucide-react-native/icons/ticket-percent'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { showNotice } from '../../../ui/dialogs/notice'
import { TextField } from '../../../ui/forms/text_field'
import { IconButton } from '../../../ui/icon_button'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { codeFilter } from '../code_filter'
import {
  ApplyDiscount,
  DiscountCodeChanged,
  RemoveDiscount,
  type SubscriptionPriceBloc,
  type SubscriptionPriceState,
} from './subscription_price_bloc'

export function DiscountCardWidget({ bloc }: { readonly bloc: SubscriptionPriceBloc }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const { status, price, appliedDiscountCode, discountCode } = state
  const isOtherCodeApplied = appliedDiscountCode && appliedDiscountCode !== discountCode
  const error = isOtherCodeApplied ? '' : errorOf(state)
  return (
    <View style={styles.part}>
      <View style={styles.bar}>
        <Tappable
          role="button"
          disabled={status === 'inProgress'}
          onPress={() => void showDiscountModal(bloc)}
          testID="discount_bar"
          style={styles.code}
        >
          <TicketPercent size={22} color={colors.primary} aria-hidden />
          <Text kind="subheadline" color="primary" style={styles.label}>
            {t('careSubscriptionPage.payment.applyDiscount')}
          </Text>
          <Text kind="button" color="primary">
            {appliedDiscountCode ?? t('careSubscriptionPage.payment.enterCode')}
          </Text>
        </Tappable>
        {appliedDiscountCode && (
          <IconButton
            icon="close"
            label={t('careSubscriptionPage.payment.removeCode')}
            color={colors.primary}
            onPress={() => bloc.add(new RemoveDiscount())}
            testID="discount_remove"
          />
        )}
      </View>
      {error && (
        <Text kind="footnote" color="danger">
          {error}
        </Text>
      )}
      {price && price.totalAmount <= MINIMUM_PAYMENT && (
        <Text kind="footnote" color="textSoft">
          {t('careSubscriptionPage.payment.minimumPayment')}
        </Text>
      )}
    </View>
  )
}

/** In baht. Banks do not accept smaller payments. */
const MINIMUM_PAYMENT = 50

function errorOf({ discountCodeStatus, discountCode, discountErrorText }: SubscriptionPriceState): string {
  if (discountCodeStatus !== 'failure') return ''
  const general = i18next.t(`careSubscriptionPage.payment.discountModal.${discountCode ? 'unanswered' : 'empty'}`)
  return discountErrorText || general
}

function showDiscountModal(bloc: SubscriptionPriceBloc): Promise<void> {
  return showSheet<void>((close) => <DiscountModal bloc={bloc} close={close} />, { testID: 'discount_sheet' })
}

function DiscountModal({ bloc, close }: { readonly bloc: SubscriptionPriceBloc; readonly close: () => void }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const isChecking = state.discountCodeStatus === 'inProgress'
  const apply = () => bloc.add(new ApplyDiscount())
  useBlocListener(bloc, (before, now) => {
    if (before.discountCodeStatus !== 'inProgress' || now.discountCodeStatus !== 'success') return
    close()
    showNotice(i18next.t('careSubscriptionPage.payment.discountModal.applied'))
  })
  return (
    <DialogContent
      title={t('careSubscriptionPage.payment.discountModal.enterDiscountCode')}
      buttons={[
        {
          label: t('careSubscriptionPage.payment.discountModal.apply'),
          isDisabled: isChecking,
          onPress: apply,
          testID: 'discount_apply',
        },
      ]}
    >
      <TextField
        label={t('careSubscriptionPage.payment.discountModal.enterDiscountCodePlaceholder')}
        value={state.discountCode}
        errorText={errorOf(state)}
        onChange={(code) => bloc.add(new DiscountCodeChanged({ code }))}
        filter={codeFilter}
        kind="voucher"
        isReadOnly={isChecking}
        button={
          state.discountCode !== '' &&
          !isChecking && (
            <IconButton
              icon="close"
              label={t('careSubscriptionPage.payment.removeCode')}
              color={colors.textSoft}
              onPress={() => bloc.add(new DiscountCodeChanged({ code: '' }))}
            />
          )
        }
        onSubmit={apply}
        testID="discount_code"
      />
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  part: { gap: space.xs },
  bar: { flexDirection: 'row', alignItems: 'center', borderRadius: radius.m, backgroundColor: colors.primarySoft },
  code: {
    flex: 1,
    minHeight: touchTarget + 4,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: 12,
  },
  label: { flex: 1 },
})
