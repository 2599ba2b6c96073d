import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { createPickupAddress, marketplaceAddressData, pickupAddress } from './address'
import { cartData, cartTotalItemData, updateCartData } from './cart'
import { couponData, discountCouponData, useDiscountCouponData } from './coupon'
import { flashSalesStatusData } from './flash_sale'
import { orderData, placeOrderData } from './order'
import { paymentOptionData } from './payment'
import { marketplaceCategory, productData } from './product'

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
const coinDiscountDetail = {
  isEligible: true,
  coinAmount: 50,
  discountAmount: 50,
  coinBalance: 80,
  upperLimitAmount: 60,
  warningMessage: 'Half',
}
const paymentInfo = {
  creditCardSuffix: '4242',
  installmentSourceType: 'installment_kbank',
  installmentTermsLength: 6,
  logo: 'https://bank.example/logo.png',
  cardName: texts,
  method: 'INSTALLMENT',
}
const address = {
  id: 1,
  address: '1 Soi 2',
  subDistrict: 'a',
  district: 'b',
  province: 'c',
  zipCode: '10110',
  email: 'a@b.co',
  fullName: 'Anna Lee',
  phoneNumber: '081',
  country: 'TH',
  countryName: 'Thailand',
  isDefault: true,
  addressType: 'user',
}
const product = {
  id: 1,
  name: 'Kit',
  key: 'kit',
  productKey: 'premium',
  description: texts,
  images: { thumbnail: 'a.png', previewImage: ['b.png'] },
  price: 990.5,
  originalPrice: 1290,
  discountedPrice: 890,
  currency: 'THB',
  isInstallmentAvailable: true,
  noAlreadySold: 7,
  label: texts,
  accreditation: texts,
  flashSale: { marketingText: texts, totalAvailable: 40, shouldShowProgressBar: true, progressValue: 12.5 },
  discountDetail,
  productCompany: 'Velmor',
  productCategory: 'Velmor DNA',
  productSubcategory: 'Kits',
  isCoinbackEligible: true,
  coinbackDetail: { coinbackValue: 9, coinbackPercentage: '1%' },
}
const cartDetail = [{ product, quantity: 2 }]
const amounts = { totalAmount: 990, subtotal: 1000, shippingFee: 50 }
const order = {
  id: 1,
  profileId: 2,
  orderHash: 'V1',
  guestToken: 'g',
  ...amounts,
  currency: 'THB',
  orderDetail: [
    { productId: 1, productKey: 'kit', quantity: 1, price: 990, productName: 'Kit', productImage: 'https://a.b/c.png' },
  ],
  paymentMethod: 'CREDIT_CARD',
  paymentStatus: 'SUCCESSFUL',
  chargeId: 'chrg_1',
  orderStatus: 'SHIPPED',
  shippingAddress: '1 Soi 2',
  shippingSubDistrict: 'a',
  shippingDistrict: 'b',
  shippingProvince: 'c',
  shippingZipcode: '10110',
  shippingCompany: 'KERRY',
  email: 'a@b.co',
  fullName: 'Anna Lee',
  phoneNo: '081',
  trackingCode: 'K1',
  paymentInfo,
  discountDetail,
  coinDiscountDetail,
  coinbackAmount: 9,
  createdAt: time,
  updatedAt: time,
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
  ['a product', productData, product],
  ['a category', marketplaceCategory, { category_name: 'Kits', image_url: 'a.png' }],
  [
    'the flash sale',
    flashSalesStatusData,
    { isActive: true, status: 'LIVE', bannerUrl: texts, finalCountdownMins: 5, startsAt: time, endsAt: time },
  ],
  ['an updated cart', updateCartData, { totalAmount: 990, subtotal: 1000, items: 1, cartDetail, discountDetail }],
  ['the number of items in the cart', cartTotalItemData, { items: 1 }],
  [
    'the cart',
    cartData,
    {
      products: cartDetail,
      shippingAddress: address,
      paymentInfo,
      discountDetail,
      coinDiscountDetail,
      ...amounts,
      coinbackValue: 9,
      currency: 'THB',
      locationKey: 'TH',
    },
  ],
  [
    'a payment option',
    paymentOptionData,
    {
      type: 'INSTALLMENT',
      infoMessage: texts,
      isActive: true,
      installmentBanks: [{ cardName: texts, logo: 'a.png', sourceType: 'kbank', installmentTermsLength: [3, 6] }],
    },
  ],
  ['a placed order', placeOrderData, { paymentStatus: 'PENDING', message: 'Wait', order, authorizeUri: 'https://a.b' }],
  ['an order', orderData, order],
  ['an address', marketplaceAddressData, address],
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
  ['an applied coupon', useDiscountCouponData, { status: 'SUCCESS', action: 'GO_TO_CART' }],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply, { category_name: 'name' })).toEqual([])
})

test('drops invalid values of unused fields and keeps the rest', () => {
  const withInvalidValues = { ...coupon, badge: 5, user: { ...coupon.user, claimedAt: 'yesterday' } }
  expect(missingFields(couponData, withInvalidValues)).toEqual(['badge', 'user.claimedAt'])
})
