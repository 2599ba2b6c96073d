import { View } from 'react-native'
import type { ScanDish } from '../../src/api/menu_scan/scan_dish'
import { velmorScanHistory, velmorScanPackage } from '../../src/api/menu_scan/scan_package'
import { readBody } from '../../src/api/reply'
import { VelmorScanPackageWidget } from '../../src/features/menu_scan/packages/velmor_scan_package_widget'
import { ProgressRing } from '../../src/features/menu_scan/progress/progress_ring'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const dish: ScanDish = {
  foodName: 'Grilled river prawns with garlic, pepper and a very spicy dip of the house',
  foodNameTranslated: 'กุ้งแม่น้ำเผากระเทียมพริกไทย เสิร์ฟพร้อมน้ำจิ้มซีฟู้ดสูตรเด็ดของร้าน',
  reason: 'Full of protein.',
  reasonTranslated: null,
  consumptionScore: null,
  isFood: true,
  text: null,
  textColor: null,
  backgroundColor: null,
}
const dishes = [5, 4, 3, 2, 1, 0, null].map((consumptionScore) => ({ ...dish, consumptionScore }))

export const Dishes = () => <Opened by={() => push('/personalized-menu', { result: dishes })} />

const scans = readBody(velmorScanPackage)({
  id: 1,
  key: 'scans',
  price: 12_490,
  packageDetail: {
    description: 'Ten thousand scans for all restaurants',
    label: 'For those who never cook',
    pricePerScanLabel: '฿ 1.25',
    discountLabel: '-30%',
    expiredInDays: 3650,
    colors: [0xffc2410c, 0xff0a7870],
    isRecommend: true,
  },
})

export const Packages = () => (
  <View role="radiogroup" style={{ padding: space.m, gap: space.m }}>
    <VelmorScanPackageWidget scanPackage={scans} isSelected onPress={() => {}} />
    <VelmorScanPackageWidget
      scanPackage={{ ...scans, key: 'bare', packageDetail: null }}
      isSelected={false}
      onPress={() => {}}
    />
  </View>
)

const paymentOrder = readBody(velmorScanHistory)({
  orderHash: 'VS7C7BF410',
  paymentStatus: 'SUCCESSFUL',
  packageKey: 'scans',
  amount: 12_490,
  lastDigits: '0123',
  createdAt: '2027-01-05T07:30:00Z',
})

export const Receipt = () => (
  <Opened
    by={() => push('/velmor-scan-payment-complete-page', { velmorScanBuyPackage: { paymentOrder }, package: scans })}
  />
)

export const Ring = () => (
  <View style={{ alignItems: 'center', padding: space.l }}>
    <ProgressRing percent={62.5} label="62.5%" />
  </View>
)
