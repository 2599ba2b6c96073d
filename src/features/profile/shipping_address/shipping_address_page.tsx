import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ShippingAddressType } from '../../../api/shop/address'
import { InStorePickupBloc, PickupAddressesFetched } from '../../../ui/address/in_store_pickup_bloc'
import { InStorePickupButton, InStorePickupWidget } from '../../../ui/address/in_store_pickup_widget'
import { ShippingAddressDNAFormWidget } from '../../../ui/address/shipping_address_dna_form_widget'
import { ShippingTypeControl } from '../../../ui/address/shipping_type_control'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { SwitchRow } from '../../../ui/forms/switch_row'
import { popWith, type Routes } from '../../../ui/navigation/navigation'
import { ServerNotResponseWidget } from '../../../ui/pages/server_not_response_widget'
import { currentLanguage } from '../../../ui/texts'
import {
  canCheckAddress,
  isUnchanged,
  ShippingAddressBloc,
  ShippingAddressDeleted,
  ShippingAddressFormChanged,
  ShippingAddressLoaded,
  ShippingAddressSaved,
  ShippingAddressSetAsDefaultChanged,
} from './shipping_address_bloc'

/** Lets customers enter or edit an address. In Thailand, customers can select a branch for pickup instead. */
export function ShippingAddressPage(args: Routes['/shipping-address']) {
  const { t } = useTranslation()
  const hasPickup = useSession((user) => user.isThai()) && !args.hideShippingType
  const [chosenType, setShippingType] = useState<ShippingAddressType>('delivery')
  const shippingType = hasPickup ? chosenType : 'delivery'
  const bloc = useBloc(() => new ShippingAddressBloc(args))
  const pickup = useBloc(() => new InStorePickupBloc())
  useEffect(() => bloc.add(new ShippingAddressLoaded({ language: currentLanguage() })), [bloc])
  useEffect(() => {
    if (hasPickup) pickup.add(new PickupAddressesFetched())
  }, [pickup, hasPickup])

  useSubmission(bloc, {
    onSuccess: ({ pageResult }) => pageResult && popWith('/shipping-address', pageResult),
    onFailure: ({ failure, errorMessage }) =>
      showNotice(failureMessage(errorMessage, t(`shippingAddressPage.${failure}`))),
    waitAfterSuccess: 200,
  })
  useSubmission(pickup, {
    onSuccess: ({ selectedPickupAddress }) =>
      selectedPickupAddress &&
      popWith('/shipping-address', { ...selectedPickupAddress, isDefault: false, isDeleted: false }),
  })

  const fields = useFields()
  const save = () => fields.submit(() => bloc.add(new ShippingAddressSaved()))

  const isDelivery = shippingType === 'delivery'
  return (
    <FormPage
      fields={fields}
      title={t('shippingAddressPage.title')}
      bottom={
        isDelivery ? <SaveBar bloc={bloc} onSave={save} /> : <InStorePickupButton bloc={pickup} fields={fields} />
      }
    >
      {hasPickup && (
        <ShippingTypeControl label={t('shippingAddressPage.title')} chosen={shippingType} onChosen={setShippingType} />
      )}
      {isDelivery ? <AddressForm bloc={bloc} {...args} /> : <InStorePickupWidget bloc={pickup} />}
    </FormPage>
  )
}

interface AddressFormProps extends Pick<Routes['/shipping-address'], 'showCountry' | 'keepsRegion'> {
  readonly bloc: ShippingAddressBloc
}

function AddressForm({ bloc, showCountry = false, keepsRegion }: AddressFormProps) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const { pageStatus, errorMessage, addressForm, countryMapping } = state
  const reload = () => bloc.add(new ShippingAddressLoaded({ language: currentLanguage() }))
  const askToDelete = async () => {
    const isSure = await showAppAlertDialog<boolean>({
      title: t('shippingAddressPage.confirmDeleteAddress'),
      buttons: [
        { label: t('shippingAddressPage.confirmNo'), answer: false },
        { label: t('shippingAddressPage.confirmYes'), kind: 'danger', answer: true },
      ],
      isDismissible: true,
    })
    if (isSure) bloc.add(new ShippingAddressDeleted())
  }
  if (pageStatus === 'failure') return <ServerNotResponseWidget message={errorMessage} onReload={reload} />
  return (
    <>
      <ShippingAddressDNAFormWidget
        input={addressForm}
        places={state}
        onReloadPlaces={reload}
        countryMapping={countryMapping}
        showCountry={showCountry}
        countryWarning={keepsRegion ? 'description' : 'shopDescription'}
        onChanged={(form) => bloc.add(new ShippingAddressFormChanged({ form }))}
      />
      {bloc.canDelete && (
        <Button
          label={t('shippingAddressPage.deleteAddress')}
          kind="danger"
          onPress={askToDelete}
          testID="address_delete"
        />
      )}
    </>
  )
}

interface SaveBarProps extends Pick<AddressFormProps, 'bloc'> {
  readonly onSave: () => void
}

function SaveBar({ bloc, onSave }: SaveBarProps) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const { pageStatus, placesStatus, setAsDefault, addressForm } = state
  const canSave = pageStatus !== 'failure' && canCheckAddress(state)
  return (
    <>
      {pageStatus !== 'failure' && (
        <SwitchRow
          label={t('shippingAddressPage.setAsDefault')}
          isOn={setAsDefault}
          isLocked={bloc.disableSetAsDefault}
          onChange={(value) => bloc.add(new ShippingAddressSetAsDefaultChanged({ value }))}
          testID="address_default"
        />
      )}
      <Button
        label={t('shippingAddressPage.saveButton')}
        isDisabled={!canSave}
        missing={addressForm.status !== 'valid' && (isUnchanged(state) ? 'changes' : 'fields')}
        isBusy={!canSave && pageStatus !== 'failure' && placesStatus !== 'failure'}
        onPress={onSave}
        testID="address_save"
      />
    </>
  )
}
