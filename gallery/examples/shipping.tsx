import { useCallback, useEffect, useState } from 'react'
import { View } from 'react-native'
import { fullAddress, type MarketplaceAddressData } from '../../src/api/shop/address'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import { push, type Routes } from '../../src/ui/navigation/navigation'
import { ListRow } from '../../src/ui/row'
import { Text } from '../../src/ui/text'
import { Opened } from '../opened'

export const NewAddress = () => <Opened by={() => push('/shipping-address', { showCountry: true })} />
export const FirstAddress = () => <Opened by={() => push('/shipping-address', { forceSetAsDefault: true })} />

export function SavedAddresses() {
  const [addresses, setAddresses] = useState<readonly MarketplaceAddressData[]>([])
  const [outcome, setOutcome] = useState('')
  const load = useCallback(async () => setAddresses((await new MarketplaceRepository().getAddresses()).data), [])
  useEffect(() => void load(), [load])
  const edit = async (editorArguments: Routes['/shipping-address']) => {
    const result = await push('/shipping-address', { showCountry: true, ...editorArguments })
    setOutcome(result ? `${result.isDeleted ? 'Deleted' : (result.shippingType ?? 'Saved')}: ${result.address}` : '')
    await load()
  }
  return (
    <View>
      {addresses.map((address) => (
        <ListRow
          key={address.id}
          label={address.fullName ?? ''}
          description={fullAddress(address)}
          onPress={() => edit({ address, hideShippingType: true })}
        />
      ))}
      <ListRow label="+" onPress={() => edit({})} testID="new_address" />
      <Text kind="footnote">{outcome}</Text>
    </View>
  )
}
