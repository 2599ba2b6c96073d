import { readBody } from '../../src/api/reply'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import { orderData } from '../../src/api/shop/order'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Card = () => <Opened by={openCard} />
const openCard = () => push('/marketplace/payment-method/credit-card')

export const Installments = () => <Opened by={openInstallments} />
async function openInstallments() {
  const shop = new MarketplaceRepository()
  await shop.addToCart(2)
  const { data: options } = await shop.getPaymentOptions(null)
  const installmentOption = options.find(({ type }) => type === 'INSTALLMENT')
  if (!installmentOption) return
  await push('/marketplace/payment-method/installment', { installmentOption, installmentPrice: 10_000 })
}

export const Processing = () => <Opened by={openProcessing} />
const openProcessing = () => push('/marketplace-payment-processing', { orderHash: 'VS0' })

export const PaidByCard = () => <Opened by={openPaidByCard} />
const openPaidByCard = () => push('/marketplace/payment-complete', { orderData: order })

export const PaidInInstallments = () => <Opened by={openPaidInInstallments} />
const openPaidInInstallments = () =>
  push('/marketplace/payment-complete', {
    orderData: {
      ...order,
      paymentMethod: 'INSTALLMENT',
      coinbackAmount: null,
      currency: 'IDR',
      totalAmount: 5805000.5,
    },
  })

export const PaymentFailed = () => <Opened by={openFailed} />
const openFailed = () => push('/marketplace/payment-failed', {})

const order = readBody(orderData)({
  orderHash: 'VS1048576',
  paymentStatus: 'SUCCESSFUL',
  paymentMethod: 'CREDIT_CARD',
  paymentInfo: {
    method: 'CREDIT_CARD',
    creditCardSuffix: '4242',
    installmentTermsLength: 10,
    cardName: {
      EN: 'Krungthep Thonburi Platinum Rewards',
      TH: 'กรุงเทพธนบุรี แพลทินัม รีวอร์ด',
      zh_HK: '曼谷吞武里白金獎賞卡',
    },
  },
  totalAmount: 13_239.5,
  subtotal: 13_190,
  shippingFee: 49.5,
  currency: 'THB',
  coinbackAmount: 131,
  orderStatus: 'PREPARING',
  createdAt: '2027-01-14T09:05:00Z',
})
