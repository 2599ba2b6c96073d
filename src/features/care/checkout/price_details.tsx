/*
 * Lists the parts of a subscription price as rows of label and amount, from the former price down
 * to the total. The amounts arrive ready in the price and the plan, so nothing is added up here
 * and no state is held. The rows for the special price and the total are always present, with ฿ 0
 * as the special price if none is known. The former price, the add-on and the deductions appear
 * under conditions of their own.
 */
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { bahtText } from '../../../ui/formats'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import type { SubscriptionPrice } from './subscription_price_bloc'
import type { CarePlan } from './subscription_steps'

interface PriceDetailsProps {
  readonly plan: CarePlan
  readonly price: SubscriptionPrice
  readonly discountCode: string | null
}

export function PriceDetails({ plan, price, discountCode }: PriceDetailsProps) {
  const { t } = useTranslation()
  // A plan without detail gives an empty object here, so that its prices fall back below. The
  // default turns a missing listed price into null, which leaves one case to test. With a listed
  // price of 6000 and an original price of 5400, the struck-out row appears; with 6000 for both,
  // it doesn't.
  const { listedPrice = null, listedPricePerCycle, pricePerCycle } = plan.detail ?? {}
  // The discount amount decides about the whole block of deductions: if it is null or 0, neither
  // the code nor the coupons are listed. If both user discounts are set, the same code appears
  // twice, once with each amount.
  const { originalPrice, addOn, discountAmount, userDiscountCoupon, userDiscountLifetime, coupons } = price
  const { cycle } = plan
  return (
    <View style={styles.rows}>
      {listedPrice !== null && listedPrice !== originalPrice && (
        <ValueRow
          label={t('careSubscriptionPage.payment.originalPriceWithPricePerCycle', {
            listedPricePerCycle: bahtText(listedPricePerCycle ?? 0),
            cycle,
          })}
          value={
            <Text kind="subheadline" color="textSoft" style={styles.former}>
              {bahtText(listedPrice)}
            </Text>
          }
        />
      )}
      <ValueRow
        label={t('careSubscriptionPage.payment.specialPriceWithPricePerCycle', {
          pricePerCycle: bahtText(pricePerCycle ?? 0),
          cycle,
        })}
        value={bahtText(originalPrice ?? 0)}
      />
      {addOn && <ValueRow label={`${addOn.title ?? ''} (${addOn.type ?? ''})`} value={bahtText(addOn.price ?? 0)} />}
      {(discountAmount ?? 0) > 0 && (
        <>
          <ValueRow
            label={t('careSubscriptionPage.payment.couponCodes')}
            value={deduction(discountAmount)}
            color="accent"
          />
          {discountCode && userDiscountCoupon !== null && <Discount name={discountCode} amount={userDiscountCoupon} />}
          {discountCode && userDiscountLifetime !== null && (
            <Discount name={discountCode} amount={userDiscountLifetime} />
          )}
          {coupons.map(({ couponCode, couponAmount }) => (
            <Discount key={couponCode} name={couponCode ?? ''} amount={couponAmount} />
          ))}
        </>
      )}
      <ValueRow
        label={t('careSubscriptionPage.payment.totalPrice')}
        value={<Text kind="title_3">{bahtText(price.totalAmount)}</Text>}
        isTotal
      />
    </View>
  )
}

/** Returns "-฿ 500", or "฿ 0" if there is nothing to deduct. */
export const deduction = (amount: number | null): string => `${amount ? '-' : ''}${bahtText(amount ?? 0)}`

/**
 * One line below the sum of the deductions. The name may shrink, because a long code would
 * otherwise push the amount out of the row.
 */
function Discount({ name, amount }: { readonly name: string; readonly amount: number | null }) {
  return (
    <View style={styles.discount}>
      <Text kind="footnote" color="textSoft" style={styles.name}>{`•  ${name}`}</Text>
      <Text kind="footnote" color="textSoft">
        {deduction(amount)}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  rows: { gap: space.s },
  former: { textDecorationLine: 'line-through' },
  discount: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m, paddingLeft: space.s },
  name: { flexShrink: 1 },
})
