import { MarketplaceCouponRepository } from '../src/api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../src/api/shop/marketplace_repository'
import { userRepository } from '../src/session/user_repository'
import { useSandbox } from './for_tests'
import { goOnAsGuest, signInAs } from './visitors'

const sandbox = useSandbox()
const shop = () => new MarketplaceRepository()
const coupons = () => new MarketplaceCouponRepository()

const inRegion = (key: string) => userRepository.setRegion({ key, currency: null, countryCodes: [] })
const priceOfPremium = async () => (await shop().getProductByKey('premium')).data

test('products cost what they cost in the region of the buyer', async () => {
  await signInAs('member@velmor.example')
  const prices: unknown[] = []
  for (const key of ['TH', 'HK', 'ID', 'EU', 'KR']) {
    inRegion(key)
    const product = await priceOfPremium()
    prices.push([product?.price, product?.originalPrice, product?.currency])
  }
  expect(prices).toEqual([
    [12_900, 14_900, 'THB'],
    [3_098, 3_580, 'HKD'],
    [5_805_000, 6_705_000, 'IDR'],
    [361.9, 418, 'EUR'],
    [387, 447, 'USD'],
  ])
})

test('members and guests fill carts of their own, as far as the stock goes', async () => {
  await goOnAsGuest()
  await shop().addToCart(20)
  await goOnAsGuest()
  expect((await shop().getCart()).data).toMatchObject({ products: [], totalAmount: 0, coinDiscountDetail: null })

  await signInAs('member@velmor.example')
  sandbox.state({ stock: { premium: 2 } })
  expect((await shop().addToCart(1)).data).toMatchObject({ items: 1, totalAmount: 12_900 })
  expect((await shop().addToCart(1)).data).toMatchObject({ items: 1, totalAmount: 25_800 })
  expect(await shop().addToCart(1)).toMatchObject({
    isSuccess: false,
    message: 'Only 2 of “Premium DNA Test” are left.',
  })
  sandbox.state({ stock: { premium: 0 } })
  expect(await shop().addToCart(20)).toMatchObject({ isSuccess: true, data: { items: 2 } })
  expect(await shop().updateCart([])).toMatchObject({ isSuccess: true, data: { items: 0, totalAmount: 0 } })
  expect(await shop().addToCart(1)).toMatchObject({ isSuccess: false, message: 'Premium DNA Test is sold out.' })
})

test('coupon, coins and shipping make the price of a cart', async () => {
  await signInAs('member@velmor.example')
  await shop().deepLinkUpdateCart([{ productId: 8, quantity: 2 }])
  expect((await shop().getCart()).data).toMatchObject({
    subtotal: 780,
    shippingFee: 49.5,
    totalAmount: 829.5,
    coinDiscountDetail: { upperLimitAmount: 390, coinBalance: 1200, discountAmount: 0 },
  })
  const { data } = await coupons().getDiscountCoupons()
  const [vitamins] = data
  expect(vitamins).toMatchObject({ coupon: { couponCode: 'FRIENDS15' }, discount: { discount: 117, isValid: true } })
  await coupons().selectDiscountCoupon(vitamins?.coupon?.memberProfileCouponId ?? 0)
  expect((await shop().getCart(390)).data).toMatchObject({
    discountDetail: { discount: 117, isValid: true },
    coinDiscountDetail: { upperLimitAmount: 331, coinAmount: 331 },
    totalAmount: 381.5,
  })
  await shop().deepLinkUpdateCart([{ productId: 20, quantity: 1 }])
  expect((await shop().getCart()).data).toMatchObject({
    discountDetail: { discount: null, isValid: false, warningMessage: { en: 'Only for Velmor Care.' } },
    totalAmount: 294.5,
  })
})
