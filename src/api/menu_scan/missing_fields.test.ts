import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { scanJob } from './scan_dish'
import { velmorScanHistory } from './scan_package'
import { velmorScanPrivacyData } from './velmor_scan_repository'

const time = '2027-01-05T09:30:00.000Z'
const packageDetail = {
  description: '10 scans',
  credit: 10,
  expiredInDays: 30,
  colors: [0xff0a7870],
  isRecommend: true,
  discountLabel: '-30%',
}
const order = {
  paymentMethodKey: 'CREDIT_CARD',
  packageKey: 'scan-10',
  orderHash: 'VS1',
  amount: 99,
  currency: 'THB',
  paymentStatus: 'SUCCESSFUL',
  lastDigits: '4242',
  createdAt: time,
}

test.each<[string, Field, object]>([
  [
    'the privacy notice and the welcome dialog',
    velmorScanPrivacyData,
    {
      velmorScanIcon: 'a.png',
      privacyImage: 'b.png',
      privacyTitle: 'a',
      privacyTitleColor: '0xFF0B6E69',
      privacyContent: 'b',
      welcomeImage: 'c.png',
      welcomeTitle: 'c',
      welcomeTitleColor: '0xFF0B6E69',
      welcomeContent: 'd',
    },
  ],
  [
    'a scan job with its dishes',
    scanJob,
    {
      id: 1,
      status: 'COMPLETED',
      result: [
        {
          foodName: 'ต้มยำ',
          foodNameTranslated: 'Tom yum',
          reason: 'a',
          reasonTranslated: 'b',
          consumptionScore: 5,
          isFood: true,
          text: 'Good',
          textColor: 1,
          backgroundColor: 2,
        },
      ],
      note: 'Blurred',
      createdAt: time,
      updatedAt: time,
    },
  ],
  [
    'a purchased package',
    velmorScanHistory,
    { ...order, expirationDate: time, packageDetail: { ...packageDetail, label: { en: 'a', th: 'b' } } },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
