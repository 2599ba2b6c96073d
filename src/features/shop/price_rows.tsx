import { useTranslation } from 'react-i18next'
import type { CartData } from '../../api/shop/cart'
import { DEFAULT_CURRENCY } from '../../core/money'
import { Text } from '../../ui/text'
import { ValueRow } from '../../ui/value_row'
import { priceText } from './price_text'

type Price = Pick<CartData, 'subtotal' | 'discountDetail' | 'coinDiscountDetail' | 'shippingFee' | 'currency'>

interface PriceRowsProps extends Price {
  readonly page: 'marketplaceCheckoutPage' | 'marketplacePaymentHistoryPage'
}

export function PriceRows({
  page,
  subtotal,
  discountDetail,
  coinDiscountDetail,
  shippingFee,
  currency,
}: PriceRowsProps) {
  const { t } = useTranslation()
  const discount = discountDetail?.discount ?? 0
  const coinDiscount = coinDiscountDetail?.discountAmount ?? 0
  const price = (amount: number | null) => priceText(amount, currency ?? DEFAULT_CURRENCY)
  return (
    <>
      <ValueRow label={t(`${page}.subtotal`)} value={price(subtotal)} />
      {discount > 0 && <ValueRow label={t(`${page}.discount`)} value={price(-discount)} color="accent" />}
      {coinDiscount > 0 && <ValueRow label={t(`${page}.coinDiscount`)} value={price(-coinDiscount)} color="accent" />}
      <ValueRow
        label={t(`${page}.shipping`)}
        value={
          shippingFee ? (
            price(shippingFee)
          ) : (
            <Text kind="subheadline" color="primary">
              {t(`${page}.freeShipping`)}
            </Text>
          )
        }
      />
    </>
  )
}
