import MapPin from 'lucide-react-native/icons/map-pin'
import TriangleAlert from 'lucide-react-native/icons/triangle-alert'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ShippingAddressType } from '../../../api/shop/address'
import { useSession } from '../../../ui/bloc_hooks'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import type { ShippingAddressModel } from '../route_arguments'

interface ShippingAddressWidgetProps {
  readonly shippingAddress: ShippingAddressModel
  readonly onTap?: () => void
  readonly showShippingType?: boolean
}

export function ShippingAddressWidget({ shippingAddress, onTap, showShippingType }: ShippingAddressWidgetProps) {
  const { t } = useTranslation()
  const { id, fullName, phoneNumber, address, country, type } = shippingAddress
  const isCountryMatch = useSession((user) => user.isCountryMatch(country ?? null))
  return (
    <Tappable role={onTap && 'button'} disabled={!onTap} onPress={onTap} style={styles.panel} testID="shipping_address">
      <MapPin size={24} color={colors.accent} aria-hidden />
      {id != null && fullName && address ? (
        <View style={styles.texts}>
          {showShippingType && <ShippingTypeLabel type={type ?? 'delivery'} />}
          <Text kind="headline">{breakOnlyAtSpaces(fullName)}</Text>
          {phoneNumber && <Text kind="subheadline">{phoneNumber}</Text>}
          <Text kind="subheadline" color="textSoft">
            {address}
          </Text>
          {!isCountryMatch && <OtherCountryLabel />}
        </View>
      ) : (
        <Text kind="headline" style={styles.texts}>
          {t('marketplaceCheckoutPage.shippingAddress')}
        </Text>
      )}
      {onTap && <Icon name="forward" size={20} color={colors.textSoft} />}
    </Tappable>
  )
}

export function ShippingTypeLabel({ type }: { readonly type: ShippingAddressType }) {
  const { t } = useTranslation()
  return (
    <Text kind="caption_bold" color="accent" style={styles.type}>
      {t(`shippingType.${type}`)}
    </Text>
  )
}

export function OtherCountryLabel() {
  const { t } = useTranslation()
  return (
    <View style={styles.warning}>
      <TriangleAlert size={14} color={colors.danger} aria-hidden />
      <Text kind="caption" color="danger" style={styles.text}>
        {t('addressSelection.countryMismatch')}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  texts: { flex: 1 },
  type: {
    alignSelf: 'flex-start',
    marginBottom: space.xs,
    paddingHorizontal: space.s,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.round,
  },
  warning: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    marginTop: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderWidth: 1,
    borderColor: colors.danger,
    borderRadius: radius.round,
  },
  text: { flexShrink: 1 },
})
