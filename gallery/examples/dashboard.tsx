import { View } from 'react-native'
import { announcement } from '../../src/api/notifications/announcement'
import { readBody } from '../../src/api/reply'
import { AnnouncementBannerWidget } from '../../src/app/dashboard/announcement_banner'
import { ScanButton, ScanPicture } from '../../src/app/dashboard/scan_button'
import { TabBar } from '../../src/app/dashboard/tab_bar'
import { build } from '../../src/session/build_settings'
import { DashboardBloc } from '../../src/state/dashboard_bloc'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const nothing = () => {}
const bar = { onTap: nothing, isPremium: false, hasCenter: false, center: null }

const scan = (icon?: string) => (
  <ScanButton onPress={nothing}>
    <ScanPicture icon={icon} />
  </ScanButton>
)

export const Bars = () => (
  <View style={{ gap: space.xxl, paddingTop: space.xxl }}>
    <TabBar {...bar} current="feed" />
    <TabBar {...bar} current="profile" isPremium hasCenter center={scan()} />
    <View style={{ width: 320 }}>
      <TabBar {...bar} current="report" isPremium hasCenter center={scan()} />
    </View>
    <TabBar {...bar} current="marketplace" hasCenter center={scan(`${build().BASE_URL}/missing.png`)} />
  </View>
)

export const Banners = () => (
  <View style={{ gap: space.l }}>
    {['New: sleep report', 'รายงานใหม่เรื่องการนอนหลับและการพักผ่อนของคุณมาแล้ว'].map((title, index) => (
      <AnnouncementBannerWidget
        key={title}
        title={title}
        description="See how your genes shape your nights, and what you can do for a deeper sleep."
        doNotShowAgain={index === 1}
        onClose={nothing}
        onDoNotShowAgainChanged={nothing}
      />
    ))}
  </View>
)

export const ScanPrivacy = () => <Opened by={openScanPrivacy} />
const openScanPrivacy = () =>
  import('../../src/app/dashboard/privacy_modal').then((file) => file.showPrivacyModal(new DashboardBloc()))

export const PaymentCompleted = () => <Opened by={openPaymentCompleted} />
const openPaymentCompleted = () => paymentDialogs().then((file) => file.showPaymentCompletedDialog())
export const PaymentFailed = () => <Opened by={openPaymentFailed} />
const openPaymentFailed = () => paymentDialogs().then((file) => file.showPaymentFailedDialog())
const paymentDialogs = () => import('../../src/app/dashboard/upgrade_payment_dialogs')

const inAllLanguages = (text: string) => ({ EN: text, TH: text, zh_HK: text })

async function showAnnouncementWith(action: object) {
  const { showAnnouncementDialog } = await import('../../src/app/dashboard/announcement_dialog')
  return showAnnouncementDialog(readBody(announcement)({ id: 1, type: 'dialog', action }), () => {})
}

export const AnnouncementWithPicture = () => <Opened by={openPicture} />
const openPicture = () =>
  showAnnouncementWith({
    type: 'image',
    imageUrl: inAllLanguages(`${build().CDN_URL}/announcements/sleep-report-en.svg`),
    button: { text: inAllLanguages('อ่านเลย · Read it now') },
  })

export const AnnouncementWithPage = () => <Opened by={openPage} />
const openPage = () =>
  showAnnouncementWith({
    url: `${build().BASE_URL}/terms-of-service`,
    button: {
      text: inAllLanguages('OK'),
      style: { fontSize: 16, buttonColors: ['0xFF0A827A', '0xFF14A89D', 'blue'] },
    },
  })
