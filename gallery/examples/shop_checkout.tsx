import { View } from 'react-native'
import { OmiseCardInput } from '../../src/api/payments/omise_card_input'
import { OmiseRepository } from '../../src/api/payments/omise_repository'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import { CoinbackToggleWidget } from '../../src/features/shop/checkout/coinback_toggle_widget'
import { EnterDiscountCode } from '../../src/features/shop/checkout/enter_discount_code'
import { showPaymentFailedDialog } from '../../src/features/shop/checkout/order_outcomes'
import { PaymentMethodWidget } from '../../src/features/shop/checkout/payment_method_widget'
import { ShippingAddressWidget } from '../../src/features/shop/checkout/shipping_address_widget'
import { userRepository } from '../../src/session/user_repository'
import { push } from '../../src/ui/navigation/navigation'
import { pageContent } from '../../src/ui/pages/scroll_content'
import { Opened } from '../opened'

const shop = new MarketplaceRepository()

async function openCheckout(quantityById: Readonly<Record<number, number>>): Promise<void> {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  const lines = Object.entries(quantityById).map(([id, quantity]) => ({ productId: Number(id), quantity }))
  await shop.deepLinkUpdateCart(lines)
  await push('/marketplace/checkout')
}

export const Checkout = () => <Opened by={openWithoutCard} />
const openWithoutCard = () => openCheckout({ 8: 2, 5: 1, 2: 1 })

export const ReadyToOrder = () => <Opened by={openWithCard} />
async function openWithCard() {
  const expiry = { expirationMonth: '12', expirationYear: '47', securityCode: '123' }
  const holder = { cardType: null, firstName: 'Napat', lastName: 'Srisuwan' }
  const card = new OmiseCardInput({ cardNumber: '4242424242424242', ...expiry, ...holder })
  await shop.addCreditCardPaymentMethodToCart('4242', (await new OmiseRepository().createToken(card)).id ?? '')
  await openCheckout({ 8: 2 })
}

export const MoreThanAllowed = () => <Opened by={openExpensive} />
const openExpensive = () => openCheckout({ 1: 12 })

export const PaymentFailed = () => <Opened by={openPaymentFailed} />
const openPaymentFailed = () => showPaymentFailedDialog('Your bank declined the payment. Please try another card.')

export const Choices = () => (
  <View style={pageContent}>
    <ShippingAddressWidget
      shippingAddress={{
        id: 1,
        fullName: 'ณัฐพลวิชญ์ ศรีสุวรรณรัตนโกสินทร์',
        phoneNumber: '0812345671',
        address: 'Velmor สาขาสยาม, 989 ถนนพระรามที่ 1 ชั้น 4 เขตปทุมวัน กรุงเทพมหานคร 10330',
        country: 'TH',
        type: 'inStorePickup',
      }}
      onTap={() => {}}
      showShippingType
    />
    <ShippingAddressWidget
      shippingAddress={{ id: 2, fullName: 'Anna Schneider', address: 'Torstrasse 140, Berlin', country: 'XX' }}
      onTap={() => {}}
    />
    <ShippingAddressWidget shippingAddress={{}} onTap={() => {}} />
    <PaymentMethodWidget
      paymentInfo={{
        method: 'INSTALLMENT',
        creditCardSuffix: null,
        installmentSourceType: null,
        installmentTermsLength: 10,
        logo: null,
        cardName: {
          en: 'Krungthep Thonburi Platinum Rewards',
          th: 'กรุงเทพธนบุรี แพลทินัม รีวอร์ด',
          hk: '曼谷吞武里白金獎賞卡',
        },
      }}
      onTap={() => {}}
    />
    <EnterDiscountCode
      discountDetail={{
        memberProfileCouponId: 1,
        discount: null,
        warningMessage: {
          en: 'Add products for 1,220 THB more.',
          th: 'ซื้อเพิ่มอีก 1,220 บาท เพื่อใช้คูปองนี้',
          hk: '再購買 1,220 THB 即可使用。',
        },
        discountCode: 'WELCOME',
        isValid: false,
        expiredAt: null,
        currency: 'THB',
      }}
      onTap={() => {}}
      onRemove={() => {}}
    />
    <CoinbackToggleWidget isLoading={false} value={false} coinAmount={0} onChanged={() => {}} />
  </View>
)
