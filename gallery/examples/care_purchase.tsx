import { View } from 'react-native'
import type { CareBillingData } from '../../src/api/care/billing'
import type { CareSubscriptionMember } from '../../src/api/care/subscription'
import {
  showCancelSubscriptionModal,
  showChangePaymentMethodModal,
} from '../../src/features/care/subscription/confirmations'
import { CarePackageDetailCard } from '../../src/features/care/summary/care_package_detail_card'
import { CareSubscriptionDetailCard } from '../../src/features/care/summary/care_subscription_detail_card'
import { showRedeemConfirmationModal } from '../../src/features/care/vouchers/redeem_confirmation_modal'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const order = { package: 'gold', pricePerCycle: 3390, listedPricePerCycle: 3990, cycle: 12 } as const

export const Summary = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <CarePackageDetailCard {...order} onTap={() => {}} />
    <CarePackageDetailCard {...order} cycle={1} listedPricePerCycle={null} />
    <CareSubscriptionDetailCard {...order} subscriptionPeriod="12 months" profile={profile} onTap={() => {}} />
    <CareSubscriptionDetailCard {...order} subscriptionPeriod="-" profile={{ ...profile, currentPackage: 'silver' }} />
  </View>
)

export const CardReceipt = () => (
  <Opened by={() => push('/care-subscription-success', { currentBilling: bill, careMember })} />
)

export const QrReceipt = () => <Opened by={openQrReceipt} />
const openQrReceipt = () =>
  push('/care-subscription-success', {
    careMember,
    currentBilling: {
      ...bill,
      referenceId: null,
      paymentType: 'qrCode',
      endBillingDate: null,
      totalDiscount: 0,
      addOn: { id: 1, title: 'DNA Premium', price: -200, type: null },
    },
  })

export const VoucherReceipt = () => <Opened by={openVoucherReceipt} />
const openVoucherReceipt = () =>
  push('/care-subscription-redeem-code-success', {
    subscriber: 'Napat Srisuwan',
    carePackge: 'gold',
    cycle: 6,
    activationDetail: { salesChannel: 'SHOPEE', status: null },
  })

export const Voucher = () => <Opened by={openVoucher} />
const openVoucher = () =>
  showRedeemConfirmationModal({
    activationCode: 'LZDA3SLVVLMR2025',
    voucher: {
      cycle: 3,
      salesChannel: 'LAZADA',
      packageData: null,
      packageDetail: {
        packageCycleId: null,
        price: null,
        packageName: 'silver',
        cycleNo: 3,
        cycleStartDate: at(Date.UTC(2027, 0, 15)),
        cycleEndDate: at(Date.UTC(2027, 3, 14)),
      },
    },
    onRedeem: () => {},
  })

export const Cancellation = () => <Opened by={showCancelSubscriptionModal} />
export const AnotherCard = () => <Opened by={() => showChangePaymentMethodModal(true)} />

const at = (moment: number) => ({ moment, clock: 'thai' }) as const

const person = {
  profileId: 1,
  firstName: 'พิมพ์ลดาวัลย์',
  lastName: 'ศิริวัฒนกุลพงศ์ ณ อยุธยา',
  shortName: 'พ',
  profileImage: null,
  isPremium: false,
}

const profile = {
  ...person,
  careMemberId: null,
  kitCode: null,
  cycleStartDate: at(Date.UTC(2027, 0, 15)),
  cycleEndDate: at(Date.UTC(2027, 1, 14)),
  email: null,
  isConsultComplete: null,
  currentPackage: null,
  cycleNo: 3,
  remainCycle: 1,
  currentCycle: 2,
  isSubscriptionActive: false,
  billingStartDate: null,
  billingEndDate: at(Date.UTC(2027, 2, 14)),
  canPurchaseNewSubscription: true,
  canPurchaseNewSubscriptionMessage: null,
}

const bill: CareBillingData = {
  billingId: 8812,
  referenceId: 'VC8812',
  packageName: 'gold',
  careMemberId: 1,
  careMemberFullName: null,
  basePrice: 40680,
  discountCoupon: null,
  totalDiscount: 4068.5,
  totalAmount: 36611.5,
  startBillingDate: at(Date.UTC(2027, 0, 15)),
  endBillingDate: at(Date.UTC(2028, 0, 9)),
  billingStatus: 'SUCCESS',
  cycleNo: 12,
  qrLink: null,
  paymentType: 'creditCard',
  addOn: null,
  createdAt: at(Date.UTC(2027, 0, 14, 9, 5)),
}

const careMember: CareSubscriptionMember = {
  id: 1,
  kitId: null,
  profileId: 1,
  packageName: 'gold',
  cycle: 12,
  paymentType: 'creditCard',
  paymentStatus: 'PAID',
  doctorId: null,
  isConsultComplete: true,
  isCurrentPaymentMade: true,
  isSubscriptionActive: true,
  subscriptionStartDate: null,
  memberProfile: { ...person, kitId: null },
  address: null,
  subDistrict: null,
  district: null,
  province: null,
  zipCode: null,
  country: null,
  phoneNumber: null,
  startBillingCycle: null,
  endBillingCycle: null,
  omiseTokenDetail: { lastDigits: '4242' },
  isRecurring: true,
}
