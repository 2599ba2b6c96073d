import i18next from 'i18next'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { CurrencyFormat } from '../../../ui/formats'
import { ChoiceList, ChoiceRow } from '../../../ui/row'

interface Plans {
  /** The numbers of months. */
  readonly offers: readonly (number | null)[]
  /** What they are to share, in baht. */
  readonly price: number
  readonly chosen: number | null
}

/** For how many months a bank lends the price; undefined when the sheet is dismissed. */
export function showSelectInstallmentPlanModal({ offers, price, chosen }: Plans): Promise<number | undefined> {
  const { t } = i18next
  const share = (months: number) => CurrencyFormat.format(price / months, 'THB', { decimalDigits: 2 }).trim()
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
                description={t('paymentMethodPage.installmentPerMonth', { amount: share(months) })}
                isChosen={months === chosen}
                onPress={() => close(months)}
              />
            ),
        )}
      </ChoiceList>
    </DialogContent>
  ))
}
