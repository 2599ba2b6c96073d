import Clock from 'lucide-react-native/icons/clock'
import MapPin from 'lucide-react-native/icons/map-pin'
import Phone from 'lucide-react-native/icons/phone'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { launchUrl } from '../../state/launch_url'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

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

/** A branch to choose, with ways to call it and to find it. */
export function InStorePickupAddressWidget(branch: InStorePickupAddressProps) {
  const { t } = useTranslation()
  const { name, address, openingHours, phoneNumber, mapLabel, mapURL, isSelected, onPress } = branch
  return (
    <View style={[styles.card, isSelected && styles.selected]}>
      <Tappable
        role="radio"
        aria-label={[name, address, openingHours].filter(Boolean).join(', ')}
        aria-checked={isSelected}
        onPress={onPress}
        style={styles.branch}
      >
        <View style={[styles.mark, isSelected && styles.marked]}>{isSelected && <View style={styles.dot} />}</View>
        <View style={styles.texts}>
          <Text kind="headline">{name}</Text>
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
        </View>
      </Tappable>
      <View style={styles.links}>
        {phoneNumber && <BranchLink icon={Phone} label={phoneNumber} url={`tel:${phoneNumber.replace(/\s/g, '')}`} />}
        {mapURL && <BranchLink icon={MapPin} label={mapLabel || t('shippingType.viewOnMap')} url={mapURL} />}
      </View>
    </View>
  )
}

interface BranchLinkProps {
  readonly icon: typeof Phone
  readonly label: string
  readonly url: string
}

function BranchLink({ icon: Drawing, label, url }: BranchLinkProps) {
  return (
    <Tappable role="link" aria-label={label} onPress={() => launchUrl(url)} style={styles.link}>
      <Drawing size={16} color={colors.primary} aria-hidden />
      <Text kind="subheadline" color="primary">
        {label}
      </Text>
    </Tappable>
  )
}

const MARK = 22

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: colors.border, borderRadius: radius.m, backgroundColor: colors.surface },
  selected: { borderColor: colors.primary },
  branch: { flexDirection: 'row', gap: 12, padding: space.m, paddingBottom: space.s },
  mark: {
    width: MARK,
    height: MARK,
    marginTop: 2,
    borderRadius: MARK / 2,
    borderWidth: 1.5,
    borderColor: colors.textSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
  marked: { borderColor: colors.primary },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: colors.primary },
  texts: { flex: 1, gap: 2 },
  hours: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flexShrink: 1 },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.s,
    paddingLeft: space.m + MARK + 12,
    paddingRight: space.m,
    paddingBottom: space.s,
  },
  link: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingRight: space.m,
  },
})
