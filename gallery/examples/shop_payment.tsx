import { OmiseCardInput } from '../../src/api/payments/omise_card_input'
import { OmiseRepository } from '../../src/api/payments/omise_repository'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import type { OrderData } from '../../src/api/shop/order'
import { replaceAll } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const BankPage = () => <Opened by={openBankPage} />
async function openBankPage() {
  const { order, authorizeUri } = (await orderByCard()) ?? {}
  const { orderHash = '', paymentMethod } = order ?? {}
  replaceAll('/marketplace-installment-webview', {
    orderHash: orderHash ?? '',
    authorizeUri: authorizeUri ?? '',
    method: paymentMethod ?? 'CREDIT_CARD',
  })
}

export const Processing = () => <Opened by={openProcessing} />
const openProcessing = () => replaceAll('/marketplace-payment-processing', { orderHash: 'VS0' })

export const PaidByCard = () => <Opened by={openPaidByCard} />
const openPaidByCard = () => replaceAll('/marketplace/payment-complete', { orderData: order })

export const PaidInInstallments = () => <Opened by={openPaidInInstallments} />
const openPaidInInstallments = () =>
  replaceAll('/marketplace/payment-complete', {
    orderData: {
      ...order,
      paymentMethod: 'INSTALLMENT',
      coinbackAmount: null,
      currency: 'IDR',
      totalAmount: 5805000.5,
    },
  })

export const PaymentFailed = () => <Opened by={openFailed} />
const openFailed = () => replaceAll('/marketplace/payment-failed', {})

/** With a card whose bank asks its owner. */
async function orderByCard() {
  const shop = new MarketplaceRepository()
  await shop.addToCart(2)
  const { data: branches } = await shop.getPickupAddresses()
  const contact = { fullName: 'Napat Srisuwan', email: 'napat@velmor.example', phoneNumber: '0812345678' }
  const { data: pickup } = await shop.updatePickupAddressToCart(contact, branches[0]?.pickupAddressId ?? 0)
  await shop.addShippingAddressToCart(pickup?.id ?? 0)
  const card = new OmiseCardInput({
    cardNumber: '5555555555554444',
    cardType: null,
    expirationMonth: '12',
    expirationYear: '47',
    securityCode: '123',
    firstName: 'Napat',
    lastName: 'Srisuwan',
  })
  const { id } = await new OmiseRepository().createToken(card)
  await shop.addCreditCardPaymentMethodToCart('4444', id ?? '')
  return (await shop.placeOrder(null)).data
}

const order: OrderData = {
  orderHash: 'VS1048576',
  paymentStatus: 'SUCCESSFUL',
  paymentMethod: 'CREDIT_CARD',
  paymentInfo: {
    method: 'CREDIT_CARD',
    creditCardSuffix: '4242',
    installmentSourceType: null,
    installmentTermsLength: 10,
    logo: null,
    cardName: { en: 'Krungthep Thonburi Platinum Rewards', th: 'กรุงเทพธนบุรี แพลทินัม รีวอร์ด', hk: '曼谷吞武里白金獎賞卡' },
  },
  totalAmount: 13_239.5,
  subtotal: 13_190,
  shippingFee: 49.5,
  currency: 'THB',
  orderDetail: [],
  discountDetail: null,
  coinDiscountDetail: null,
  coinbackAmount: 131,
  orderStatus: 'PREPARING',
  shippingCompany: null,
  trackingCode: null,
  createdAt: { moment: Date.UTC(2027, 0, 14, 9, 5), clock: 'device' },
}
