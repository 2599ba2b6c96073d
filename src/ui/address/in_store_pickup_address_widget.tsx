import Clock from 'lucide-react-native/icons/clock'
import MapPin from 'lucide-react-native/icons/map-pin'
import Phone from 'lucide-react-native/icons/phone'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { launchUrl } from '../../state/launch_url'
import { Text } from '../text'
import { colors } from '../theme'
import { DestinationCard, DestinationLink } from './destination_card'

interface InStorePickupAddressProps {
  readonly name: string
  readonly address: string
  readonly openingHours: string
  readonly phoneNumber: string | null
  readonly mapLabel: string
  readonly mapURL: string | null
  readonly isSelected: boolean
  readonly onPress: () => void
}

export function InStorePickupAddressWidget(branch: InStorePickupAddressProps) {
  const { t } = useTranslation()
  const { name, address, openingHours, phoneNumber, mapLabel, mapURL, isSelected, onPress } = branch
  const link = (icon: typeof Phone, label: string, url: string) => (
    <DestinationLink icon={icon} label={label} role="link" onPress={() => launchUrl(url)} />
  )
  return (
    <DestinationCard
      title={name}
      label={[name, address, openingHours].filter(Boolean).join(', ')}
      isSelected={isSelected}
      onPress={onPress}
      links={
        <>
          {phoneNumber && link(Phone, phoneNumber, `tel:${phoneNumber.replace(/\s/g, '')}`)}
          {mapURL && link(MapPin, mapLabel || t('shippingType.viewOnMap'), mapURL)}
        </>
      }
    >
      <Text kind="subheadline" color="textSoft">
        {address}
      </Text>
      {openingHours !== '' && (
        <View style={styles.hours}>
          <Clock size={16} color={colors.textSoft} aria-hidden />
          <Text kind="subheadline" color="textSoft" style={styles.text}>
            {openingHours}
          </Text>
        </View>
      )}
    </DestinationCard>
  )
}

const styles = StyleSheet.create({
  hours: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flexShrink: 1 },
})
