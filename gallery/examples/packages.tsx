import { View } from 'react-native'
import { carePackages } from '../../src/session/care_package'
import { CarePackageCardWidget, CarePackageLabel } from '../../src/ui/packages/care_package_badges'
import { CarePackageRedeemStatus } from '../../src/ui/packages/care_package_redeem_status'
import {
  ExpandableText,
  KitPackageBadge,
  PremiumBanner,
  StartUsingWithoutKitButton,
} from '../../src/ui/packages/package_views'
import { space } from '../../src/ui/theme'

export const Care = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <CarePackageRedeemStatus carePackage="silver" cycle={3} showCycle />
    <CarePackageRedeemStatus carePackage="gold" cycle={1} isWhiteCard packageDetail={detail} />
    <CarePackageRedeemStatus carePackage="standard" cycle={12} showCycle hideSubscriptionPeriod />
    <ExpandableText />
  </View>
)

export const CareBadges = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    {[...carePackages, null].map((carePackage) => (
      <View key={carePackage} style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m }}>
        <CarePackageCardWidget carePackage={carePackage} onPressed={() => {}} />
        <CarePackageLabel carePackage={carePackage} onTap={() => {}} />
      </View>
    ))}
  </View>
)

export const Dna = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <KitPackageBadge isPremium label="Premium" />
    <KitPackageBadge isPremium={false} label="Essential" />
    <PremiumBanner height={64} />
    <StartUsingWithoutKitButton onPressed={() => {}} />
  </View>
)

const at = (moment: number) => ({ moment, clock: 'thai' }) as const
const detail = {
  packageCycleId: 1,
  packageName: 'gold',
  cycleNo: 1,
  price: 1490,
  cycleStartDate: at(Date.UTC(2027, 0, 15)),
  cycleEndDate: at(Date.UTC(2027, 1, 14)),
} as const
