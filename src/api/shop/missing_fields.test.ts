import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { createPickupAddress, pickupAddress } from './address'
import { couponData, discountCouponData } from './coupon'

const time = '2027-01-05T09:30:00.000Z'
const texts = { EN: 'a', TH: 'b', zh_HK: 'c' }

const discountDetail = {
  memberProfileCouponId: 1,
  discount: 100.5,
  warningMessage: 'Once',
  discountCode: 'SPRING',
  isValid: true,
  expiredAt: time,
  currency: 'THB',
}
const rules = { shouldShow: true, shouldUseOptimize: true, optimizeValue: { value: 5, unit: 'percent' }, limit: 100 }
const coupon = {
  couponType: 'DEFAULT',
  memberProfileCouponId: 1,
  couponId: 2,
  couponCode: 'SPRING',
  discountCode: 'FRIEND',
  usageCode: 'SP-1',
  detail: {
    highlightName: 'a',
    shortName: 'b',
    fullName: 'c',
    shortDescription: 'd',
    description: 'e',
    discountDescription: 'f',
    conditions: ['g'],
    images: ['h.png'],
    partnerName: 'Korva',
    partnerBranch: 'Ari',
    label: { color: '29BCB2', text: 'New' },
    thumbnail: 'i.png',
  },
  status: 'CLAIMED',
  unAvailableReasons: 'Closed',
  badge: 'new',
  label: 'Hot',
  availableTimeSlots: [{ start: '09:00', end: '12:00' }],
  startedAt: time,
  couponExpiredAt: time,
  claimedCount: 3,
  redeemedCount: 2,
  metadata: {
    claim: { ...rules, expiredInHours: 72, showCountdownAfterHours: 48 },
    redeem: { ...rules, expiredInMins: 15 },
  },
  user: { redeemedCount: 1, profileRedeemLimit: 2, claimedAt: time, completedAt: time },
  profileCouponExpiredAt: time,
  currency: 'THB',
}

test.each<[string, Field, object]>([
  [
    'a branch',
    pickupAddress,
    {
      pickupAddressId: 1,
      addressName: texts,
      address: texts,
      phoneNumber: '02',
      GC: { lat: 13.7, lng: 100.5 },
      openingHours: texts,
      country: 'TH',
      mapURL: 'https://maps.example',
      mapLabelButton: texts,
    },
  ],
  [
    'a pickup contact',
    createPickupAddress,
    {
      id: 1,
      profileId: 2,
      guestToken: 'g',
      address: '1 Soi 2',
      subDistrict: 'a',
      district: 'b',
      province: 'c',
      zipCode: '10110',
      email: 'a@b.co',
      fullName: 'Anna Lee',
      phoneNumber: '081',
      isDefault: true,
      addressType: 'user-in-store-pickup',
    },
  ],
  ['a discount coupon', discountCouponData, { coupon, discount: discountDetail }],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply, { category_name: 'name' })).toEqual([])
})

test('drops invalid values of unused fields and keeps the rest', () => {
  const withInvalidValues = { ...coupon, badge: 5, user: { ...coupon.user, claimedAt: 'yesterday' } }
  expect(missingFields(couponData, withInvalidValues)).toEqual(['badge', 'user.claimedAt'])
})
