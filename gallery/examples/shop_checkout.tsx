import { OmiseCardInput } from '../../src/api/payments/omise_card_input'
import { OmiseRepository } from '../../src/api/payments/omise_repository'
import { MarketplaceRepository } from '../../src/api/shop/marketplace_repository'
import { showPaymentFailedDialog } from '../../src/features/shop/checkout/order_outcomes'
import { userRepository } from '../../src/session/user_repository'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

const shop = new MarketplaceRepository()

/** With these products in the cart, by their ids: how many of each. */
async function openCheckout(products: Readonly<Record<number, number>>): Promise<void> {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  const lines = Object.entries(products).map(([id, quantity]) => ({ productId: Number(id), quantity }))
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
const openPaymentFailed = () => showPaymentFailedDialog('Payment was rejected by the card issuer')
