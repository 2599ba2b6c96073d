import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ShippingAddressFormWidget } from '../../../ui/address/shipping_address_form_widget'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { pop } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import {
  CareSettingEditShippingAddressLoaded,
  CareShippingAddressChanged,
  CareShippingAddressUpdateButtonPressed,
  canCheckAddress,
  EditShippingAddressBloc,
} from './edit_shipping_address_bloc'

export function EditShippingAddressPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new EditShippingAddressBloc())
  const state = useBlocState(bloc, (current) => current)
  const { pageStatus, errorMessage, shippingAddress } = state
  const canSave = canCheckAddress(state)
  const fields = useFields()
  const load = () => bloc.add(new CareSettingEditShippingAddressLoaded())
  useEffect(() => bloc.add(new CareSettingEditShippingAddressLoaded()), [bloc])
  useSubmission(bloc, {
    onSuccess: async () => {
      await showAppAlertDialog({ content: t('alertDialog.updatedMessage') })
      pop()
    },
    onFailure: ({ errorMessage }) => showNotice(failureMessage(errorMessage)),
  })
  const update = () => fields.submit(() => bloc.add(new CareShippingAddressUpdateButtonPressed()))
  return (
    <FormPage
      title={t('careSettingPage.shippingAddress')}
      fields={fields}
      bottom={
        pageStatus === 'success' && (
          <Button
            label={t('careSettingPage.updateButton')}
            isDisabled={!canSave}
            isBusy={!canSave && state.placesStatus === 'inProgress'}
            onPress={update}
            testID="care_setting_update_address"
          />
        )
      }
    >
      <LoadedContent status={pageStatus} errorMessage={errorMessage} onReload={load}>
        {() => (
          <ShippingAddressFormWidget
            input={shippingAddress}
            places={state}
            onReloadPlaces={load}
            onChanged={(form) => bloc.add(new CareShippingAddressChanged({ form }))}
          />
        )}
      </LoadedContent>
    </FormPage>
  )
}
