import { View } from 'react-native'
import { CareRepository } from '../../src/api/care/care_repository'
import { careSubscriptionUpgradeData } from '../../src/api/care/purchase'
import { readBody } from '../../src/api/reply'
import { ShowPaymentMethodWidget } from '../../src/features/care/checkout/payment_method_widgets'
import { UpgradePriceDetails } from '../../src/features/care/checkout/upgrade_price_details'
import type { CareSubscriptionPageArguments } from '../../src/features/care/route_arguments'
import { userRepository } from '../../src/session/user_repository'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

export const Purchase = () => <Opened by={() => openPlan()} />
export const Discounted = () => <Opened by={() => openPlan({ discountCode: 'CARE500' })} />
export const Voucher = () => <Opened by={() => openPlan({ activationCode: 'LZDA3SLVVLMR2025' })} />
export const Prepared = () => <Opened by={openPrepared} />

const openPrepared = () =>
  openPlan({ selectedProfileId: userRepository.profileId, forceCheckout: true, discountCode: 'WELCOME10', address })

async function openPlan(moreArguments: Partial<CareSubscriptionPageArguments> = {}): Promise<void> {
  const { data: packages } = await new CareRepository().getCarePackagesPublic()
  const selectedPackage = packages.find(({ name }) => name === 'silver')
  if (selectedPackage) await push('/care-subscription', { selectedPackage, selectedCycle: 3, ...moreArguments })
}

export const Upgrade = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <UpgradePriceDetails
      profile={{ currentPackage: 'silver', cycleNo: 3 }}
      plan={{ carePackage: 'gold', cycle: 3, price: 10770 }}
      quote={quote}
    />
    <ShowPaymentMethodWidget method="creditCard" lastDigits="4242" />
  </View>
)

const quote = readBody(careSubscriptionUpgradeData)({
  allCycle: 3,
  currentCycle: 2,
  paidAmount: 6180,
  currentUsedPrice: 4120,
  remainPaidPrice: 2060,
  newPackagePrice: 3590,
  totalDiscount: 500,
  discountLifetime: 100,
  totalAmount: 930,
})

const address = {
  address: '25 Sukhumvit 39',
  subDistrict: 'Khlong Tan Nuea',
  district: 'Watthana',
  province: 'Bangkok',
  zipCode: '10110',
  country: 'thai',
  phone: '0823344556',
}
