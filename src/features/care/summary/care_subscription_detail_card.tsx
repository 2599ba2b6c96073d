import { StyleSheet, View } from 'react-native'
import type { CareMemberProfile } from '../../../api/care/registration'
import { fullNameOf } from '../../../core/text_format'
import type { CarePackage } from '../../../session/care_package'
import { usePreferences } from '../../../ui/bloc_hooks'
import { ExpandableText } from '../../../ui/packages/package_views'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { CarePackageDetailView } from './care_package_detail_card'
import { servicePeriodText } from './service_period'

interface SubscriptionDetailProps {
  readonly package: CarePackage | null
  /** Start and end date from the server. Only shown for the first package of a profile. */
  readonly subscriptionPeriod: string
  readonly pricePerCycle?: number | null
  readonly listedPricePerCycle?: number | null
  /** Number of months. */
  readonly cycle?: number | null
  readonly profile?: CareMemberProfile | null
  readonly onTap?: () => void
}

export function CareSubscriptionDetailCard({ subscriptionPeriod, profile, ...order }: SubscriptionDetailProps) {
  useLanguage() // updates the dates when the language changes
  const { cycle: daysOfCycle } = usePreferences()
  const { shortName, profileImage, firstName, lastName } = profile ?? {}
  const period = servicePeriodText(order, profile, daysOfCycle) ?? subscriptionPeriod
  return (
    <View style={styles.card}>
      <View style={styles.person}>
        <ProfileImage shortName={shortName} imageUrl={profileImage} size={22} fontSize={10} />
        <Text kind="button" lines={1} style={styles.name}>
          {breakOnlyAtSpaces(fullNameOf(firstName, lastName))}
        </Text>
      </View>
      <View style={styles.line} />
      <CarePackageDetailView {...order} description={period} />
      <View style={styles.line} />
      <ExpandableText />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: 12 },
  person: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
  line: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
})
