import i18next from 'i18next'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { CurrencyFormat } from '../../../ui/formats'
import { ChoiceList, ChoiceRow } from '../../../ui/row'

interface Plans {
  /** Numbers of months, such as 3 and 6. */
  readonly offers: readonly (number | null)[]
  /** Total amount in baht. */
  readonly price: number
  readonly chosen: number | null
}

export function showSelectInstallmentPlanModal({ offers, price, chosen }: Plans): Promise<number | undefined> {
  const { t } = i18next
  const monthlyAmount = (months: number) => CurrencyFormat.format(price / months, 'THB', { decimalDigits: 2 }).trim()
  return showSheet<number>((close) => (
    <DialogContent title={t('paymentMethodPage.selectInstallmentPlan')}>
      <ChoiceList>
        {offers.map(
          (months) =>
            months !== null &&
            months > 0 && (
              <ChoiceRow
                key={months}
                label={t('marketplaceCheckoutPage.installmentPlan', { count: months, interest: 0 })}
                description={t('paymentMethodPage.installmentPerMonth', { amount: monthlyAmount(months) })}
                isChosen={months === chosen}
                onPress={() => close(months)}
              />
            ),
        )}
      </ChoiceList>
    </DialogContent>
  ))
}
