import { View } from 'react-native'
import { report } from '../../src/api/dna/report'
import { readBody } from '../../src/api/reply'
import type { ReportModel } from '../../src/features/dna/report/report_bloc'
import { ReportItemWidget } from '../../src/features/dna/report/report_item_widget'
import { TrackingKitWidget } from '../../src/features/dna/report/tracking_kit_widget'
import { build } from '../../src/session/build_settings'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const cards = () => {
  const cover = (key: string) => ({ coverImage: `${build().CDN_URL}/reports/covers/${key}.svg` })
  const premium = { background: `${build().CDN_URL}/badges/premium.svg`, text: 'Premium' }
  const labelled = (name: string, customLabel: object) => ({ name, customObjects: { customLabel } })
  return [
    { status: 'VIEW_REPORT', ...cover('sleep'), Product: { name: 'การนอนหลับและการพักผ่อนอย่างมีคุณภาพ', isNew: true } },
    { status: 'INITIAL', ...cover('heart'), badge: premium, Product: { name: 'Heart' } },
    { status: 'INITIAL', ...cover('skin'), hasSample: true, badge: premium, Product: { name: 'Skin', isNew: true } },
    {
      ...cover('weight'),
      hasSample: true,
      badge: { text: 'Soon' },
      Product: labelled('Weight', { text: 'Readable', bgColor: 'FFE3A3', txtColor: 'FFFFFF' }),
    },
    { status: 'INITIAL', Product: labelled('', { text: 'No colors' }) },
  ].map((data) => readBody(report)(data) as ReportModel)
}

export const Cards = () => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.s, padding: space.m }}>
    {cards().map((card, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the order never changes
      <View key={index} style={{ width: 160 }}>
        <ReportItemWidget
          report={card}
          isMarketplaceEnabled
          isJustUpgraded={false}
          isGuest={false}
          canUpgradePackage
          hasTracking={false}
        />
      </View>
    ))}
  </View>
)

export const Tracking = () => (
  <View style={{ padding: space.m }}>
    <TrackingKitWidget
      trackings={[
        { step: 'registered', status: 'DONE', date: { day: '2025-01-06' } },
        { step: 'arrivedAtVelmor', status: 'PROCESSING', date: null },
        { step: 'arrivedAtLab', status: null, date: null },
      ]}
    />
  </View>
)

export const NotificationSettings = () => <Opened by={openNotificationSettings} />
const openNotificationSettings = () => push('/care-notification-settings', { title: 'Notifications' })
