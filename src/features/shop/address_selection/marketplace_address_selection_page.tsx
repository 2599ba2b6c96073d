import { type ReactElement, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { MarketplaceAddressData, ShippingAddressType } from '../../../api/shop/address'
import { userRepository } from '../../../session/user_repository'
import { showChangeOtherCountryModal } from '../../../ui/address/change_other_country_modal'
import { InStorePickupBloc, PickupAddressesFetched } from '../../../ui/address/in_store_pickup_bloc'
import { InStorePickupButton, InStorePickupWidget } from '../../../ui/address/in_store_pickup_widget'
import { usePreloadedThaiAddresses } from '../../../ui/address/preload_thai_addresses'
import { ShippingTypeControl } from '../../../ui/address/shipping_type_control'
import { useBloc, useBlocListener, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { popWith, push, type Routes, setResult } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { space } from '../../../ui/theme'
import { AddressCardWidget } from './address_card_widget'
import {
  MarketplaceAddressSelectionBloc,
  MarketplaceAddressSelectionLoaded,
  resultOf,
  ShippingAddressDeleted,
} from './marketplace_address_selection_bloc'

const ROUTE = '/marketplace/address-selection'

/** Lets the customer select an address. In Thailand, customers can also select a branch for pickup. */
export function MarketplaceAddressSelectionPage(current: Routes[typeof ROUTE]) {
  const { t } = useTranslation()
  const { shippingAddress, keepsRegion } = current
  const hasPickup = useSession((user) => user.isThai())
  const [chosenType, setShippingType] = useState<ShippingAddressType>(shippingAddress?.type ?? 'delivery')
  const isDelivery = !hasPickup || chosenType === 'delivery'
  const bloc = useBloc(() => new MarketplaceAddressSelectionBloc(current))
  const pickup = useBloc(() => new InStorePickupBloc(shippingAddress ?? { fullName: currentUserName() }))
  const hasAddresses = useBlocState(bloc, ({ shippingAddresses }) => shippingAddresses.length > 0)
  const load = () => bloc.add(new MarketplaceAddressSelectionLoaded())
  useEffect(() => bloc.add(new MarketplaceAddressSelectionLoaded()), [bloc])
  usePreloadedThaiAddresses()
  useEffect(() => {
    if (hasPickup) pickup.add(new PickupAddressesFetched())
  }, [pickup, hasPickup])

  useSubmission(pickup, {
    onSuccess: ({ selectedPickupAddress }) => selectedPickupAddress && popWith(ROUTE, selectedPickupAddress),
  })
  const hasChangedAddresses = useRef(false)
  useBlocListener(bloc, () => {
    if (hasChangedAddresses.current) setResult(ROUTE, bloc.resultAfterChanges)
  })

  async function add(): Promise<void> {
    const created = await push('/shipping-address', { showCountry: true, keepsRegion })
    if (!created) return
    const { isDefault, isDeleted, ...result } = created
    if (isDefault || result.shippingType === 'inStorePickup') return popWith(ROUTE, result)
    hasChangedAddresses.current = true
    bloc.add(new MarketplaceAddressSelectionLoaded({ selectedShippingAddressId: result.id }))
  }

  async function edit(address: MarketplaceAddressData): Promise<void> {
    const edited = await push('/shipping-address', { address, showCountry: true, hideShippingType: true, keepsRegion })
    if (!edited) return
    hasChangedAddresses.current = true
    if (edited.isDeleted) bloc.add(new ShippingAddressDeleted({ id: edited.id }))
    else load()
  }

  function choose(savedAddress: MarketplaceAddressData): void {
    const result = resultOf(savedAddress)
    if (!result) void edit(savedAddress)
    else if (keepsRegion || isInRegion(result.country)) popWith(ROUTE, result)
    else void showChangeOtherCountryModal(() => popWith(ROUTE, result), 'shopDescription')
  }

  const fields = useFields()
  const addButton = (
    <Button
      label={t('addressSelection.addNewAddress')}
      kind="outlined"
      onPress={() => void add()}
      testID="add_address"
    />
  )
  return (
    <FormPage
      fields={fields}
      title={t('addressSelection.title')}
      bottom={isDelivery ? hasAddresses && addButton : <InStorePickupButton bloc={pickup} fields={fields} />}
    >
      {hasPickup && (
        <ShippingTypeControl label={t('addressSelection.title')} chosen={chosenType} onChosen={setShippingType} />
      )}
      {isDelivery ? (
        <SavedAddresses bloc={bloc} onReload={load} onChosen={choose} onEdit={edit} whenEmpty={addButton} />
      ) : (
        <InStorePickupWidget bloc={pickup} />
      )}
    </FormPage>
  )
}

/** Always false in the region "INTER", because the app does not know exactly which countries belong to it. */
const isInRegion = (country: string): boolean =>
  userRepository.country !== 'INTER' && userRepository.isCountryMatch(country)

const currentUserName = (): string | null => (userRepository.isGuest ? null : userRepository.fullname)

interface SavedAddressesProps {
  readonly bloc: MarketplaceAddressSelectionBloc
  readonly onReload: () => void
  readonly onChosen: (savedAddress: MarketplaceAddressData) => void
  readonly onEdit: (savedAddress: MarketplaceAddressData) => void
  readonly whenEmpty: ReactElement
}

function SavedAddresses({ bloc, onReload, onChosen, onEdit, whenEmpty }: SavedAddressesProps) {
  const { t } = useTranslation()
  const { status, errorMessage, shippingAddresses, selectedShippingAddressId } = useBlocState(bloc, (state) => state)
  return (
    <LoadedContent status={status} errorMessage={errorMessage} onReload={onReload}>
      {() =>
        shippingAddresses.length === 0 ? (
          <EmptyContent
            picture={
              <Image
                source={require('../../../../assets/images/update-shipping-address.png')}
                alt=""
                style={styles.picture}
              />
            }
            text={t('shippingType.notHaveShippingAddress')}
            button={whenEmpty}
          />
        ) : (
          <View role="radiogroup" aria-label={t('addressSelection.title')} style={styles.addresses}>
            {shippingAddresses.map((savedAddress) => (
              <AddressCardWidget
                key={savedAddress.id}
                savedAddress={savedAddress}
                isSelected={savedAddress.id !== null && savedAddress.id === selectedShippingAddressId}
                onPress={() => onChosen(savedAddress)}
                onEdit={() => onEdit(savedAddress)}
              />
            ))}
          </View>
        )
      }
    </LoadedContent>
  )
}

const styles = StyleSheet.create({
  addresses: { gap: space.m },
  picture: { width: 160, height: 160 },
})
