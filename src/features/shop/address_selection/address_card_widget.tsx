import Pencil from 'lucide-react-native/icons/pencil'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { fullAddress, type MarketplaceAddressData } from '../../../api/shop/address'
import { DestinationCard, DestinationLink } from '../../../ui/address/destination_card'
import { Badge } from '../../../ui/badge'
import { useSession } from '../../../ui/bloc_hooks'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { OtherCountryLabel } from '../checkout/shipping_address_widget'

interface AddressCardProps {
  readonly savedAddress: MarketplaceAddressData
  readonly isSelected: boolean
  readonly onPress: () => void
  readonly onEdit: () => void
}

export function AddressCardWidget({ savedAddress, isSelected, onPress, onEdit }: AddressCardProps) {
  const { t } = useTranslation()
  const isCountryMatch = useSession((user) => user.isCountryMatch(savedAddress.country))
  const { fullName, phoneNumber, isDefault } = savedAddress
  const address = fullAddress(savedAddress)
  return (
    <DestinationCard
      title={fullName ?? ''}
      label={[fullName, phoneNumber, address].filter(Boolean).join(', ')}
      isSelected={isSelected}
      onPress={onPress}
      links={<DestinationLink icon={Pencil} label={t('addressSelection.editAddress')} role="button" onPress={onEdit} />}
    >
      {phoneNumber && <Text kind="subheadline">{phoneNumber}</Text>}
      <Text kind="subheadline" color="textSoft">
        {address}
      </Text>
      {!isCountryMatch && <OtherCountryLabel />}
      {isCountryMatch && isDefault && <Badge text={t('addressSelection.default')} style={styles.default} />}
    </DestinationCard>
  )
}

const styles = StyleSheet.create({
  default: { alignSelf: 'flex-start', marginTop: space.xs },
})
