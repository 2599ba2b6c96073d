import { useDeferredValue } from 'react'
import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { fullNameOf } from '../../../core/text_format'
import { ShippingAddressFormWidget } from '../../../ui/address/shipping_address_form_widget'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { FormContent, type useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { addressFromForm, validateAddressForm } from '../../../ui/inputs/shipping_address_form'
import { replaceAll } from '../../../ui/navigation/navigation'
import { BottomBar } from '../../../ui/pages/page'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import type { CareSubscriptionPageArguments } from '../route_arguments'
import { showUnconfirmedCare } from '../unconfirmed_care'
import {
  CareShippingAddressChanged,
  CareShippingAddressPageLoaded,
  type CareSubscriptionBloc,
  CareSubscriptionGoPage,
  isAddressReady,
} from './care_subscription_bloc'
import { OrderHeader } from './order_header'
import { CareRedeemCodeButtonPressed, RedeemCodeBloc } from './redeem_code_bloc'
import { StepContent } from './step_content'
import type { CarePlan } from './subscription_steps'

interface ShippingProps {
  readonly bloc: CareSubscriptionBloc
  readonly fields: ReturnType<typeof useFields>
  readonly order: CareSubscriptionPageArguments
  readonly plan: CarePlan
}

export function CareShippingFormPage({ bloc, fields, order, plan }: ShippingProps) {
  const state = useBlocState(bloc, (current) => current)
  const { addressStatus, shippingAddress, selectedProfile } = state
  const { activationCode } = order
  // Show the step before its many fields, so that it opens without delay on slow phones.
  const hasFields = useDeferredValue(true, false)
  return (
    <StepContent>
      <FormContent fields={fields}>
        <OrderHeader order={order} plan={plan} profile={selectedProfile} />
        {addressStatus !== 'success' && <DNALoading />}
        {addressStatus === 'success' && hasFields && (
          <ShippingAddressFormWidget
            input={shippingAddress}
            places={state}
            onReloadPlaces={() => bloc.add(new CareShippingAddressPageLoaded())}
            onChanged={(form) => bloc.add(new CareShippingAddressChanged({ form }))}
          />
        )}
      </FormContent>
      <BottomBar>
        {activationCode === undefined ? (
          <ContinueButton bloc={bloc} fields={fields} />
        ) : (
          <RedeemButton bloc={bloc} fields={fields} plan={plan} activationCode={activationCode} />
        )}
      </BottomBar>
    </StepContent>
  )
}

type ButtonProps = Pick<ShippingProps, 'bloc' | 'fields'>

function ContinueButton({ bloc, fields }: ButtonProps) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const isReady = isAddressReady(state)
  const openPayment = () => bloc.add(new CareSubscriptionGoPage({ page: 'payment' }))
  return (
    <View testID="careSubscriptionPage.continue">
      <Button
        label={t('careSubscriptionPage.continue')}
        isDisabled={!isReady}
        isBusy={!isReady && state.placesStatus === 'inProgress'}
        onPress={() => fields.submit(openPayment)}
        testID="care_subscription_continue"
      />
    </View>
  )
}

/** Redeems the voucher. Customers with a voucher do not have to pay. */
function RedeemButton({
  bloc,
  plan,
  activationCode,
  fields,
}: ButtonProps & { readonly plan: CarePlan; readonly activationCode: string }) {
  const { t } = useTranslation()
  const redemption = useBloc(() => new RedeemCodeBloc(activationCode, plan.carePackage))
  const state = useBlocState(bloc, (current) => current)
  const { selectedProfile, shippingAddress } = state
  const isReady = isAddressReady(state)
  useSubmission(redemption, {
    onSuccess: ({ redeemed }) => {
      replaceAll('/care-subscription-redeem-code-success', {
        subscriber: fullNameOf(selectedProfile?.firstName, selectedProfile?.lastName),
        carePackge: plan.carePackage,
        cycle: plan.cycle,
        activationDetail: redeemed?.activationDetail ?? { salesChannel: null, status: null },
        packageDetail: redeemed?.packageDetail,
      })
    },
    onFailure: ({ isUnclear, unconfirmed, errorMessage }) => {
      if (unconfirmed) void showUnconfirmedCare(unconfirmed, () => redeem(true))
      else if (isUnclear) showNotice(failureMessage(errorMessage, t('careSubscriptionPage.redeemCodeUnclear')))
      else showNotice(t('careSubscriptionPage.redeemCodeFailure'), failureMessage(errorMessage))
    },
  })
  const redeem = (isAgreed = false) => {
    const form = validateAddressForm(shippingAddress)
    bloc.add(new CareShippingAddressChanged({ form }))
    if (form.status !== 'valid' || !selectedProfile) return
    const recipient = { profile: selectedProfile, shippingAddress: addressFromForm(form) }
    redemption.add(new CareRedeemCodeButtonPressed({ ...recipient, isAgreed }))
  }
  return (
    <View testID="careSubscriptionPage.confirmButton">
      <Button
        kind="accent"
        label={t('careSubscriptionPage.confirmButton')}
        isSpending
        isDisabled={!isReady}
        isBusy={!isReady && state.placesStatus === 'inProgress'}
        onPress={() => fields.submit(redeem)}
        testID="care_subscription_redeem"
      />
    </View>
  )
}
