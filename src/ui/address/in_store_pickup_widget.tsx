import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { fromLanguageCode, labelFromLanguageCode } from '../../api/localized_text'
import { useBlocState } from '../bloc_hooks'
import { Button } from '../button'
import { FormFields, type useFields } from '../forms/form_page'
import { WithError } from '../forms/text_field'
import { statusOf } from '../inputs/input'
import { Email, Fullname, PhoneInput } from '../inputs/inputs'
import { EmptyContent } from '../pages/empty_content'
import { LoadedContent } from '../pages/loaded_content'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { space } from '../theme'
import { EmailFormWidget, FullnameFormWidget, PhoneNumberFormWidget } from './address_fields'
import { InStorePickupAddressWidget } from './in_store_pickup_address_widget'
import {
  type InStorePickupBloc,
  InStorePickupFormChanged,
  InStorePickupFormSaved,
  PickupAddressesFetched,
  SelectedPickupAddress,
} from './in_store_pickup_bloc'

interface InStorePickupProps {
  readonly bloc: InStorePickupBloc
}

export function InStorePickupWidget({ bloc }: InStorePickupProps) {
  const { t } = useTranslation()
  const { pageStatus, errorMessage, pickupAddresses, pickupAddressId, status } = useBlocState(bloc, (state) => state)
  const language = useLanguage()
  return (
    <LoadedContent
      status={pageStatus}
      errorMessage={errorMessage}
      onReload={() => bloc.add(new PickupAddressesFetched())}
    >
      {() =>
        pickupAddresses.length === 0 ? (
          <EmptyContent text={t('shippingType.noStore')} />
        ) : (
          <>
            <InStorePickupFormWidget bloc={bloc} />
            <WithError error={status === 'invalid' && pickupAddressId === null ? 'validation.choiceRequired' : null}>
              <Text kind="headline" isHeader style={styles.heading}>
                {t('shippingType.selectStore')}
              </Text>
            </WithError>
            <View role="radiogroup" aria-label={t('shippingType.selectStore')} style={styles.branches}>
              {pickupAddresses.map((branch) => (
                <InStorePickupAddressWidget
                  key={branch.pickupAddressId}
                  name={labelFromLanguageCode(branch.addressName, language)}
                  address={fromLanguageCode(branch.address, language)}
                  openingHours={fromLanguageCode(branch.openingHours, language)}
                  phoneNumber={branch.phoneNumber}
                  mapLabel={labelFromLanguageCode(branch.mapLabelButton, language)}
                  mapURL={branch.mapURL}
                  isSelected={branch.pickupAddressId !== null && branch.pickupAddressId === pickupAddressId}
                  onPress={() => bloc.add(new SelectedPickupAddress({ pickupAddressId: branch.pickupAddressId }))}
                />
              ))}
            </View>
          </>
        )
      }
    </LoadedContent>
  )
}

function InStorePickupFormWidget({ bloc }: InStorePickupProps) {
  const { t } = useTranslation()
  const { fullname, email, phone } = useBlocState(bloc, (state) => state)
  const change = (form: InStorePickupFormChanged['form']) => bloc.add(new InStorePickupFormChanged({ form }))
  return (
    <FormFields>
      <FullnameFormWidget
        input={fullname}
        label={t('shippingForm.fullname')}
        onChanged={(text) => change({ fullname: Fullname.dirty(text) })}
      />
      <EmailFormWidget
        input={email}
        label={t('shippingForm.email')}
        onChanged={(text) => change({ email: Email.dirty(text) })}
      />
      <PhoneNumberFormWidget
        input={phone}
        label={t('shippingForm.phoneNumber')}
        onChanged={(text) => change({ phone: PhoneInput.dirty(text) })}
      />
    </FormFields>
  )
}

interface InStorePickupButtonProps extends InStorePickupProps {
  readonly fields: ReturnType<typeof useFields>
}

export function InStorePickupButton({ bloc, fields }: InStorePickupButtonProps) {
  const { t } = useTranslation()
  const { pickupAddresses, pickupAddressId, fullname, email, phone } = useBlocState(bloc, (state) => state)
  const isFilledIn = statusOf(fullname, email, phone) === 'valid'
  const save = () => fields.submit(() => bloc.add(new InStorePickupFormSaved()))
  return (
    <Button
      label={t('button.continue')}
      isDisabled={pickupAddresses.length === 0}
      missing={isFilledIn ? pickupAddressId === null && 'store' : 'fields'}
      onPress={save}
      testID="pickup_continue"
    />
  )
}

const styles = StyleSheet.create({
  heading: { marginTop: space.s },
  branches: { gap: space.m },
})
